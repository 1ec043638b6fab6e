/** Still to come. */
export const LiveRoomPreviewScreen = () => null;
