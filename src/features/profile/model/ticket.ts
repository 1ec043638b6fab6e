import { supportEmail, ticketCategories } from './help';

type TicketCategory = (typeof ticketCategories)[number]['id'];

export type SupportTicket = { category?: TicketCategory; message: string };

const MIN_TICKET_MESSAGE_LENGTH = 20;

export const validateTicket = ({ category, message }: SupportTicket) => ({
  category: category ? undefined : 'Wybierz kategorię',
  message:
    message.trim().length >= MIN_TICKET_MESSAGE_LENGTH
      ? undefined
      : `Wiadomość musi mieć minimum ${MIN_TICKET_MESSAGE_LENGTH} znaków`,
});

type TicketSender = {
  email?: string;
  userId?: string;
  version: string;
  buildTime: string | null;
  /** Name and version, for example "android 36". */
  operatingSystem: string;
};

/** Returns a `mailto:` URL that opens the finished message in the user's mail app. */
export function buildTicketMailtoUrl({ category, message }: SupportTicket, sender: TicketSender): string {
  const label = ticketCategories.find(({ id }) => id === category)?.label;
  const appVersion = [sender.version, sender.buildTime].filter(Boolean).join(', ');
  const body = [
    message.trim(),
    '',
    '---',
    `Kategoria: ${label}`,
    `E-mail do odpowiedzi: ${sender.email || 'brak'}`,
    `Konto: ${sender.userId ?? 'brak'}`,
    `Aplikacja: ${appVersion} (${sender.operatingSystem})`,
  ].join('\n');
  return `mailto:${supportEmail}?subject=${encodeURIComponent(`Zgłoszenie: ${label}`)}&body=${encodeURIComponent(body)}`;
}
