export { ChatPanel } from './ChatPanel';
export { CHAT_ENABLED } from './chatUrl';
export { ReactionFlightLayer } from './components/ReactionFlightLayer';
export { ViewerCount } from './components/ViewerCount';
export { startDevActivity, startMockRoom } from './mockRoom';
export {
  chatActions,
  useChatClosed,
  useChatEndedAt,
  useChatMode,
  useChatPhase,
  useChatRev,
  useChatRoomId,
  useChatViewers,
} from './selectors';
export { useChatRoom } from './useChatRoom';
export { devResetChatState, devSetChatState } from './useChatStore';
export { unreachableProps, useControlsFade } from './useControlsFade';
