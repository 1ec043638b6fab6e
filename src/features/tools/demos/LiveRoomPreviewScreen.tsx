import { Pressable, Text, useColumnWidth } from '@melvoras/design/kit';
import { onKeyboard } from '@melvoras/design/kit/device/keyboard';
import { color, fontFamily, radius, space } from '@melvoras/design/tokens';
import { Redirect, useFocusEffect, useLocalSearchParams } from 'expo-router';
import { useCallback, useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  ChatPanel,
  chatActions,
  devResetChatState,
  devSetChatState,
  ReactionFlightLayer,
  startMockRoom,
  useChatClosed,
  useChatMode,
  ViewerCount,
} from '@/features/chat';
import { computeLiveRoomLayout, liveChatRests } from '@/features/live/model/roomLayout';
import { goBack } from '@/navigation/navigate';
import {
  getReduceMotionOverride,
  setReduceMotionOverride,
  subscribeReduceMotionOverride,
} from '@/platform/reduceMotion';
import { useLightStatusBar } from '@/platform/statusBar';
import { useCanUseTools } from '@/session/toolsAccess';

/** The chat of the live room without a video and without a server. */
export const LiveRoomPreviewScreen = () => (useCanUseTools() ? <LiveRoomPreview /> : <Redirect href="/" />);

const MODE_NAMES = { peek: 'zwinięty', half: 'rozwinięty' } as const;
const AGAIN_MS = 300;

/** How much of the window the keyboard covers. */
function useKeyboardHeight(windowHeight: number): number {
  const [top, setTop] = useState(Number.POSITIVE_INFINITY);
  useEffect(() => onKeyboard((frame) => setTop(frame?.top ?? Number.POSITIVE_INFINITY)), []);
  return Math.max(0, windowHeight - top);
}

/** A room full of sample messages while the screen is in front; nothing of it is left behind. */
function useSampleRoom(mode: string | undefined) {
  useFocusEffect(
    useCallback(() => {
      const stop = startMockRoom();
      if (mode !== 'peek' && mode !== 'half') return stop;
      chatActions.setMode(mode);
      const timer = setTimeout(() => chatActions.setMode(mode), AGAIN_MS);
      return () => {
        clearTimeout(timer);
        stop();
      };
    }, [mode]),
  );
  useEffect(
    () => () => {
      devResetChatState();
      setReduceMotionOverride(null);
    },
    [],
  );
}

function LiveRoomPreview() {
  const { mode: wantedMode } = useLocalSearchParams<{ mode?: string }>();
  useSampleRoom(wantedMode);
  useLightStatusBar();
  const { height } = useSafeAreaFrame();
  const width = useColumnWidth();
  const insets = useSafeAreaInsets();
  const chatMode = useChatMode();
  const closed = useChatClosed();
  const still = useSyncExternalStore(subscribeReduceMotionOverride, getReduceMotionOverride) === true;
  const [controlsVisible, setControlsVisible] = useState(true);

  const keyboardHeight = useKeyboardHeight(height);
  const room = useMemo(() => ({ window: { width, height }, insets, joined: true }), [width, height, insets]);
  const layout = computeLiveRoomLayout({ ...room, chatMode, keyboardHeight });
  const rests = useMemo(() => liveChatRests(room), [room]);
  const { chat, chatScrim, handleTop, field, reactions, topBar, flightZone, sideInset } = layout;

  const pills: [label: string, press: () => void][] = [
    ['Wróć', () => goBack('/')],
    [`Czat: ${MODE_NAMES[chatMode]}`, () => chatActions.setMode(chatMode === 'peek' ? 'half' : 'peek')],
    [`Pisanie: ${closed ? 'zamknięte' : 'otwarte'}`, () => devSetChatState({ chatClosed: !closed })],
    [`Sterowanie: ${controlsVisible ? 'widać' : 'schowane'}`, () => setControlsVisible(!controlsVisible)],
    [`Ogranicz ruch: ${still ? 'wł.' : 'wył.'}`, () => setReduceMotionOverride(still ? null : true)],
  ];
  return (
    <View style={styles.stage}>
      <ChatPanel
        mode={chatMode}
        joined
        typing={keyboardHeight > 0}
        {...{ chat, chatScrim, handleTop, field, reactions, rests, controlsVisible }}
      />
      <ReactionFlightLayer zone={flightZone} />
      <View style={[styles.topBar, { top: topBar.top, height: topBar.height }]}>
        <ViewerCount />
      </View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={[styles.controls, { top: topBar.bottom + space.xs, left: sideInset, right: sideInset }]}
        contentContainerStyle={styles.pills}
      >
        {pills.map(([label, press]) => (
          <Pressable key={label} role="button" onPress={press} style={styles.pill}>
            <Text scale="chrome" color={color.video.text} style={styles.label}>
              {label}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1, overflow: 'hidden', backgroundColor: '#000000' },
  topBar: { position: 'absolute', left: 0, right: 0, alignItems: 'center', justifyContent: 'center' },
  controls: { position: 'absolute' },
  pills: { gap: space.xs },
  pill: {
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255,255,255,0.2)',
  },
  label: { fontFamily: fontFamily.bold, fontSize: 13, lineHeight: 18 },
});
