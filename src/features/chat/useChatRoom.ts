/** Still to come: the connection of an open room. */
export function useChatRoom(_room: string | null, _options: { enabled: boolean }): void {}
