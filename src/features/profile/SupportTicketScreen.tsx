/** Still to come. */
export const SupportTicketScreen = () => null;
