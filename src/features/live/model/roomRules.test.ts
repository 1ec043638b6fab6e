import { describe, expect, it } from 'vitest';
import type { LiveFields } from '@/data/records';
import { guardView, initialGuardState } from './playerGuard';
import {
  closeLiveRoomOverlay,
  computeKeyboardState,
  dayForVisit,
  exitNeedsConfirm,
  getLiveStatusScreen,
  liveRoomPhase,
  liveRoomState,
  openLiveRoomOverlay,
} from './roomRules';

const START_MS = Date.parse('2026-03-05T17:00:00.000Z');
const MINUTE_MS = 60_000;
const LIVE_DAY: LiveFields = {
  dayType: 'live',
  startsAt: new Date(START_MS).toISOString(),
  liveYoutubeUrl: 'https://youtu.be/abcdefghijk',
  liveDurationMinutes: 60,
};
const phaseInput = { day: LIVE_DAY, readFailed: false, now: START_MS, devPreview: false, endLatched: false };

describe('the phase of the room', () => {
  it.each([
    ['is loading', { day: undefined }, 'loading'],
    ['cannot be loaded', { day: undefined, readFailed: true }, 'loadError'],
    ['has already ended, and is loading again', { day: undefined, endLatched: true }, 'ended'],
    ['does not exist', { day: null }, 'notLive'],
    ['is an ordinary training', { day: { ...LIVE_DAY, dayType: 'workout' } }, 'notLive'],
    ['has no start time', { day: { ...LIVE_DAY, startsAt: undefined } }, 'notLive'],
    ['starts in more than 15 minutes', { now: START_MS - 15 * MINUTE_MS - 1 }, 'tooEarly'],
    [
      'starts in more than 15 minutes, and a tester opens it',
      { now: START_MS - 15 * MINUTE_MS - 1, devPreview: true },
      'open',
    ],
    ['starts in 15 minutes', { now: START_MS - 15 * MINUTE_MS }, 'open'],
    ['has just ended', { now: START_MS + 60 * MINUTE_MS }, 'ended'],
    ['has just ended, and a tester opens it', { now: START_MS + 60 * MINUTE_MS, devPreview: true }, 'ended'],
  ] as const)('is correct when the day %s', (_, input, phase) => {
    expect(liveRoomPhase({ ...phaseInput, ...input })).toBe(phase);
  });

  it('uses a cached day that was fetched just before the user opened the room', () => {
    expect(dayForVisit(LIVE_DAY, 5000, 15_000)).toBe(LIVE_DAY);
    expect(dayForVisit(LIVE_DAY, 4999, 15_000)).toBeUndefined();
  });

  it('enables the chat and the visit marker when users can join, but not when a tester opens the room earlier', () => {
    const input = { ...phaseInput, trainingId: '7', chatInBuild: true, chatPhase: 'live', videoStatus: 'playing' };
    const expectedOpenState = { chatEnabled: true, pollMode: 'relaxed', markerKey: `7@${LIVE_DAY.startsAt}` };
    expect(liveRoomState({ ...input, videoStatus: 'playing' })).toMatchObject(expectedOpenState);
    expect(liveRoomState({ ...input, videoStatus: 'error' })).toMatchObject({ pollMode: 'normal' });
    const testerInput = { ...input, videoStatus: undefined, now: START_MS - 20 * MINUTE_MS, devPreview: true };
    expect(liveRoomState(testerInput)).toMatchObject({ phase: 'open', chatEnabled: false, markerKey: undefined });
  });
});

describe('the status that is shown instead of the video', () => {
  const initialView = guardView(initialGuardState());
  const room = { phase: 'open', hasSource: true, hasStarted: true, joined: true, view: initialView } as const;
  const readyView = { ...initialView, status: 'waiting' } as const;
  it.each([
    ['a player that is loading', {}, 'loading'],
    ['the join button', { joined: false }, null],
    ['a day without a video link', { hasSource: false, joined: false }, 'waiting'],
    ['a live training that has not started', { hasStarted: false, view: readyView }, 'waiting'],
    [
      'a live training that has not started, but whose picture is already visible',
      { hasStarted: false, view: { ...readyView, pictureShown: true } },
      null,
    ],
    ['a player that is ready and shows nothing yet', { view: readyView }, null],
    ['a player that the user must start with a tap', { view: { ...readyView, showPlay: true } }, null],
    ['the stream', { view: { ...readyView, status: 'playing', pictureShown: true } }, null],
    [
      'a video that is no longer available',
      { joined: false, view: { ...initialView, screen: 'unavailable' } },
      'unavailable',
    ],
    ['a live training that is over', { phase: 'ended' }, null],
  ] as const)('is correct for %s', (_, change, status) => {
    expect(getLiveStatusScreen({ ...room, ...change })).toBe(status);
  });
});

describe('leaving and overlays', () => {
  const joinedRoom = { open: true, joined: true, problem: false, ending: false };
  it('asks for confirmation only when the user takes part in a running live training', () => {
    expect(exitNeedsConfirm(joinedRoom)).toBe(true);
    for (const change of [{ open: false }, { joined: false }, { problem: true }, { ending: true }]) {
      expect(exitNeedsConfirm({ ...joinedRoom, ...change })).toBe(false);
    }
  });

  it('shows one overlay at a time', () => {
    const noBlockers = { chatModalOpen: false, blocked: false };
    expect(openLiveRoomOverlay('none', 'exit', noBlockers)).toBe('exit');
    expect(openLiveRoomOverlay('settings', 'exit', noBlockers)).toBe('settings');
    expect(openLiveRoomOverlay('none', 'exit', { ...noBlockers, chatModalOpen: true })).toBe('none');
    expect(openLiveRoomOverlay('none', 'exit', { ...noBlockers, blocked: true })).toBe('none');
    expect([closeLiveRoomOverlay('exit', 'settings'), closeLiveRoomOverlay('exit', 'exit')]).toEqual(['exit', 'none']);
  });
});

it.each([
  ['closed', undefined, 0],
  ['open', 500, 300],
  ['below the window', 800, 0],
  ['unknown', Number.NaN, 0],
])('computes the covered height for a keyboard that is %s', (_, top, keyboardHeight) => {
  expect(computeKeyboardState(top, 800)).toEqual({ keyboardOpen: keyboardHeight > 0, keyboardHeight });
});
