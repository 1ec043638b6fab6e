/** Still to come. */
export const LiveRoomRoute = () => null;
