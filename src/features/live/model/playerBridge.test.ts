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
} from './playerBridge';

const pageUrl = LIVE_PLAYER_BASE_URL.slice(0, -1);

it('seeks to a valid position, and otherwise to the live edge', () => {
  expect(resumeAtCommand(12.34)).toContain('.resumeAt(12.3);');
  for (const invalidPosition of [-1, Number.NaN, Number.POSITIVE_INFINITY]) {
    expect(resumeAtCommand(invalidPosition)).toBe(PLAYER_COMMANDS.resumeLive);
  }
});

it.each([
  [pageUrl, true],
  [`${pageUrl.toUpperCase()}/#part`, true],
  [`${pageUrl}/index.html`, false],
  [`${pageUrl}/?a=1`, false],
  ['https://example.com/', false],
])('tells whether %s is the URL of the player page: %s', (address, expected) => {
  expect(isPlayerPageUrl(address)).toBe(expected);
  expect(classifyPlayerNavigation(address, true)).toBe(expected ? 'allow' : 'block');
  expect(classifyPlayerNavigation(address, false)).toBe('allow');
});

describe('parsePlayerMessage', () => {
  it.each([
    { t: 'ready', v: true },
    { t: 'state', v: -1 },
    { t: 'quality', v: 'hd1080' },
    { t: 'paused', v: 0.5 },
    { t: 'autoplayBlocked' },
  ])('accepts %o', (message) => {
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
  ])('rejects %s', (text) => {
    expect(parsePlayerMessage(text)).toBeNull();
  });
});

it('translates the codes of the YouTube player API', () => {
  expect(['hd720', 'tiny', 'highres', 'auto'].map(playbackQualityLabel)).toEqual(['720p', '144p', '>1080p', 'auto']);
  expect(playerErrorFor(150)).toEqual({ kind: 'config', code: '150' });
  expect(playerErrorFor(5)).toEqual({ kind: 'playback', code: '5' });
  const systemPause = { state: 2, previous: 'playing', appPaused: false, appActive: true } as const;
  expect(isSystemPause(systemPause)).toBe(true);
  for (const change of [{ state: 1 }, { previous: 'waiting' }, { appPaused: true }, { appActive: false }] as const) {
    expect(isSystemPause({ ...systemPause, ...change })).toBe(false);
  }
});
