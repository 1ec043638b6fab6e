import { useMemo, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  type ChatPanelMode,
  chatWidthFor,
  computeLiveRoomLayout,
  type FrameBasis,
  liveChatRests,
  liveVideoFrame,
  messageArea,
  nextFrameBasis,
  type Size,
} from '../model/roomLayout';
import { useKeyboardVisible } from './hooks';

/** Where the room's pieces stand now. The video stays where it is while she types. */
export function useRoomLayout(joined: boolean, chatMode: ChatPanelMode) {
  // The frame is known at once; in the browser it does not hear that the window has been turned.
  const [{ width, height }, setSize] = useState<Size>(useSafeAreaFrame());
  const { top, right, bottom, left } = useSafeAreaInsets();
  const { keyboardOpen, keyboardHeight } = useKeyboardVisible(height);
  const room = useMemo(
    () => ({ window: { width, height }, insets: { top, right, bottom, left }, joined }),
    [width, height, top, right, bottom, left, joined],
  );

  const [basis, setBasis] = useState<FrameBasis>({ screenFrame: room.window, insets: room.insets });
  const nextBasis = nextFrameBasis(basis, room.window, room.insets, keyboardOpen);
  if (nextBasis !== basis) setBasis(nextBasis);
  const videoFrame = useMemo(() => liveVideoFrame(basis.screenFrame, basis.insets), [basis]);
  const chatWidth = chatWidthFor(videoFrame, room.window);
  const isChatAside = chatWidth < width;
  const typing = joined && keyboardOpen;
  const layoutFor = (window: Size) => computeLiveRoomLayout({ ...room, window, chatMode, keyboardHeight });
  const layout = layoutFor(room.window);

  return {
    onLayout: ({ nativeEvent: { layout: size } }: LayoutChangeEvent) =>
      setSize((last) => (last.width === size.width && last.height === size.height ? last : size)),
    height,
    typing,
    layout,
    /** Of what the room has to say about the stream. */
    messages: messageArea(layout, { height, bottom, isChatInWay: joined && !typing && !isChatAside }),
    /** Of the chat's own layer, which is `chatWidth` wide. */
    chatLayout: layoutFor({ width: chatWidth, height }),
    chatWidth,
    isChatAside,
    rests: useMemo(() => liveChatRests(room), [room]),
    videoFrame,
    videoWindow: basis.screenFrame,
  };
}
