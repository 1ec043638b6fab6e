import { describe, expect, it } from 'vitest';
import {
  classifyPlayerNavigation,
  isPlayerPageUrl,
  isSystemPause,
  LIVE_PLAYER_BASE_URL,
  PLAYER_COMMANDS,
  parsePlayerMessage,
  playbackQualityLabel,
  playerErrorFor,
  resumeAtCommand,
} from './bridge';

const base = LIVE_PLAYER_BASE_URL.slice(0, -1);

it('goes on at a second, or at the live edge', () => {
  expect(resumeAtCommand(12.34)).toContain('.resumeAt(12.3);');
  for (const none of [-1, Number.NaN, Number.POSITIVE_INFINITY]) {
    expect(resumeAtCommand(none)).toBe(PLAYER_COMMANDS.resumeLive);
  }
});

it.each([
  [base, true],
  [`${base.toUpperCase()}/#part`, true],
  [`${base}/index.html`, false],
  [`${base}/?a=1`, false],
  ['https://example.com/', false],
])('%s is the player page: %s', (address, expected) => {
  expect(isPlayerPageUrl(address)).toBe(expected);
  expect(classifyPlayerNavigation(address, true)).toBe(expected ? 'allow' : 'block');
  expect(classifyPlayerNavigation(address, false)).toBe('allow');
});

describe('a message of the page', () => {
  it.each([
    { t: 'ready', v: true },
    { t: 'state', v: -1 },
    { t: 'quality', v: 'hd1080' },
    { t: 'paused', v: 0.5 },
    { t: 'autoplayBlocked' },
  ])('%o is heard', (message) => {
    expect(parsePlayerMessage(JSON.stringify(message))).toEqual(message);
  });

  it.each([
    '',
    'null',
    '[]',
    '7',
    '{"t":"constructor","v":1}',
    '{"t":"ready","v":1}',
    '{"t":"state","v":1.5}',
    '{"t":"quality","v":"HD720"}',
    '{"t":"quality","v":""}',
    '{"t":"quality","v":"aaaaaaaaaaaaaaaaa"}',
    '{"t":"paused","v":-0.5}',
    '{"t":"paused","v":"3"}',
  ])('%s is not', (text) => {
    expect(parsePlayerMessage(text)).toBeNull();
  });
});

it('tells what it hears', () => {
  expect(['hd720', 'tiny', 'highres', 'auto'].map(playbackQualityLabel)).toEqual(['720p', '144p', '>1080p', 'auto']);
  expect(playerErrorFor(150)).toEqual({ kind: 'config', code: '150' });
  expect(playerErrorFor(5)).toEqual({ kind: 'playback', code: '5' });
  const pause = { state: 2, previous: 'playing', appPaused: false, appActive: true } as const;
  expect(isSystemPause(pause)).toBe(true);
  for (const change of [{ state: 1 }, { previous: 'waiting' }, { appPaused: true }, { appActive: false }] as const) {
    expect(isSystemPause({ ...pause, ...change })).toBe(false);
  }
});
