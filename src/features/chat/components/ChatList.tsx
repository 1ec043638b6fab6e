import { hideKeyboard } from '@melvoras/design/kit/device/keyboard';
import { memo, useMemo, useState } from 'react';
import { Platform, Pressable, ScrollView, StyleSheet } from 'react-native';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import { keepKeyboard } from '@/platform/keepKeyboard';
import { useLatest } from '@/platform/useLatest';
import { drawnFrom, firstDrawn, firstDrawnAbove } from '../model/following';
import { filterHidden, messageVariant } from '../model/presentation';
import type { ChatMessage } from '../model/protocol';
import type { PendingMessage } from '../model/room';
import { chatActions, useChatMessages, useChatMyKey, useChatPending } from '../selectors';
import { useAnnounceFailedSends } from '../useAnnounceFailedSends';
import { useListEnd } from '../useListEnd';
import { ChatMessageRow, type MessageAction } from './ChatMessageRow';
import { FeatherArea, FeatherRow } from './feather';
import { NewMessagesPill } from './NewMessagesPill';
import { PendingRow } from './PendingRow';

type Props = {
  hiddenAuthors: string[];
  reportedIds: number[];
  /** A message of another viewer is held. */
  onMessageLongPress: (message: ChatMessage) => void;
  /** The same from a screen reader, without a sheet. */
  onMessageAction: (message: ChatMessage, action: MessageAction) => void;
  /** A message of hers that was not sent is held. */
  onPendingLongPress: (pending: PendingMessage) => void;
};

const TOP_FADE = 36;
/** Older messages come when she is this near to the first one, in heights of the list. */
const AHEAD = 1.5;

// The browser's form would close the keyboard whenever the list moves by itself.
const closesKeyboard =
  Platform.OS === 'web' ? { onTouchMove: hideKeyboard } : ({ keyboardDismissMode: 'on-drag' } as const);

/** All messages that she has not hidden, the newest at the bottom, and after them her own that are still on their way. */
export function ChatList({ hiddenAuthors, reportedIds, ...on }: Props) {
  const messages = useChatMessages();
  const pending = useChatPending();
  const myKey = useChatMyKey();
  const visible = useMemo(
    () => filterHidden(messages, hiddenAuthors, reportedIds),
    [messages, hiddenAuthors, reportedIds],
  );
  const end = useListEnd(visible.at(-1)?.id ?? 0, pending.length);
  const edge = useSharedValue(0);
  const listTop = useSharedValue(0);

  const [firstSoFar, setFirst] = useState(0);
  const first = firstDrawn(visible, firstSoFar, end.follows);
  if (first !== firstSoFar) setFirst(first);

  // The rows keep their handlers, so that only new ones are drawn.
  const latest = useLatest({ visible, pending, ...on });
  const rows = useMemo(() => {
    const withMessage = (id: number, run: (message: ChatMessage) => void) => {
      const message = latest.current.visible.find((shown) => shown.id === id);
      if (message) run(message);
    };
    return {
      hold: (id: number) => withMessage(id, latest.current.onMessageLongPress),
      act: (id: number, action: MessageAction) =>
        withMessage(id, (message) => latest.current.onMessageAction(message, action)),
      holdPending(cid: string) {
        const entry = latest.current.pending.find((shown) => shown.cid === cid);
        if (entry) latest.current.onPendingLongPress(entry);
      },
    };
  }, [latest]);
  useAnnounceFailedSends(pending);

  return (
    <FeatherArea fade={TOP_FADE} style={styles.area} {...keepKeyboard}>
      <Pressable accessible={false} tabIndex={-1} onPress={hideKeyboard} style={styles.above} />
      <ScrollView
        ref={end.list}
        style={styles.list}
        role="list"
        scrollEventThrottle={16}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        {...closesKeyboard}
        // What she reads stays where it is when something above it comes or goes.
        maintainVisibleContentPosition={end.follows ? undefined : { minIndexForVisible: 0 }}
        onScroll={(event) => {
          const { contentOffset, layoutMeasurement } = end.onScroll(event);
          edge.value = contentOffset.y - listTop.value;
          const above = firstDrawnAbove(visible, first);
          if (end.follows || above === first || contentOffset.y > AHEAD * layoutMeasurement.height) return;
          // At the very top a browser would go on to the rows that come, not stay with hers.
          if (contentOffset.y < 1) end.list.current?.scrollTo({ y: 1, animated: false });
          setFirst(above);
        }}
        onContentSizeChange={end.onContentSizeChange}
        onLayout={({ nativeEvent: { layout } }) => {
          edge.value += listTop.value - layout.y;
          listTop.value = layout.y;
          end.onResize();
        }}
      >
        {drawnFrom(visible, first).map((message) => (
          <MessageCell key={message.id} message={message} myKey={myKey} edge={edge} rows={rows} />
        ))}
        {pending.map(({ cid, text, status }) => (
          <FeatherRow key={cid} edge={edge} fade={TOP_FADE} by="middle">
            <PendingRow
              cid={cid}
              text={text}
              failed={status === 'failed'}
              onRetry={chatActions.retry}
              onLongPress={rows.holdPending}
              onDiscard={chatActions.discard}
            />
          </FeatherRow>
        ))}
      </ScrollView>
      {end.hasNews && <NewMessagesPill onPress={end.toEnd} />}
    </FeatherArea>
  );
}

type CellProps = {
  message: ChatMessage;
  myKey: string | null;
  edge: SharedValue<number>;
  rows: { hold: (id: number) => void; act: (id: number, action: MessageAction) => void };
};

/** Drawn once, however many messages follow. */
const MessageCell = memo(function MessageCell({ message, myKey, edge, rows }: CellProps) {
  const { id, name, text } = message;
  const variant = messageVariant(message, myKey);
  return (
    <FeatherRow edge={edge} fade={TOP_FADE} by="middle">
      <ChatMessageRow {...{ id, name, text, variant }} onLongPress={rows.hold} onAction={rows.act} />
    </FeatherRow>
  );
});

const styles = StyleSheet.create({
  area: { flex: 1 },
  above: { flex: 1 },
  // As tall as its messages, so that a few of them stand right above the field.
  list: { flexGrow: 0, flexShrink: 1 },
});
