import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TrackSource } from '@/platform/trackPlayer';
import type { AudioDeck } from './deck';
import { MusicEngine } from './MusicEngine';
import type { MusicIntent } from './model/intent';
import type { MusicLibrary } from './model/library';

const playlist = (id: string, version = '') => ({
  id,
  tracks: [`${id}1`, `${id}2`].map((track) => ({ id: track, title: track, source: { uri: track + version } })),
});
const library = (version = ''): MusicLibrary['playlists'] => ({
  legs: playlist('legs', version),
  rest: playlist('rest', version),
});

class FakeDeck implements AudioDeck {
  uri = '';
  volume = 1;
  playing = false;
  loads = 0;
  released = false;
  private readonly ended = new Set<() => void>();

  load(source: TrackSource) {
    this.uri = typeof source === 'object' ? source.uri : '';
    this.loads += 1;
  }
  play() {
    this.playing = true;
  }
  pause() {
    this.playing = false;
  }
  setVolume(volume: number) {
    this.volume = volume;
  }
  onEnded(callback: () => void) {
    this.ended.add(callback);
    return () => this.ended.delete(callback);
  }
  release() {
    this.released = true;
  }
  end() {
    this.playing = false;
    for (const callback of this.ended) callback();
  }
}

/** An engine that plays "legs1" and holds "rest1" ready. */
function playing() {
  const decks = [new FakeDeck(), new FakeDeck()] as const;
  const engine = new MusicEngine(decks, library(), globalThis, { random: () => 0 });
  engine.apply(LEGS);
  engine.preload('rest');
  return {
    decks,
    engine,
    /** What she hears, with its volume. */
    sound: () =>
      Object.fromEntries(decks.filter((deck) => deck.playing).map(({ uri, volume }) => [uri, +volume.toFixed(2)])),
  };
}

const LEGS: MusicIntent = { playlistId: 'legs', playing: true };
const LEGS_PAUSED = { ...LEGS, playing: false };
const BREAK = { ...LEGS_PAUSED, breakSilence: true };
const REST = { ...LEGS, playlistId: 'rest' };
const NOTHING = { ...LEGS, playlistId: null };

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

type Step = [what: MusicIntent | 'track ends' | number, sound: Record<string, number>];

test.each<[string, ...Step[]]>([
  ['a part begins', [0, { legs1: 1 }]],
  ['the next part has the same playlist', [LEGS, { legs1: 1 }]],
  [
    'the next part has another playlist',
    [REST, { legs1: 1, rest1: 0 }],
    [125, { legs1: 0.71, rest1: 0.71 }],
    [125, { rest1: 1 }],
  ],
  ['the next part is silent', [NOTHING, { legs1: 1 }], [125, { legs1: 0.71 }], [125, {}]],
  ['a paused part is left for another one', [LEGS_PAUSED, {}], [{ ...REST, playing: false }, {}], [REST, { rest1: 1 }]],
  ['she pauses and goes on', [LEGS_PAUSED, {}], [LEGS, { legs1: 1 }]],
  [
    'a break, then the same playlist',
    [BREAK, { legs1: 1 }],
    [500, { legs1: 0.71 }],
    [500, {}],
    [LEGS, { legs1: 0 }],
    [125, { legs1: 0.71 }],
    [125, { legs1: 1 }],
  ],
  [
    'a break that ends at half its fade',
    [BREAK, { legs1: 1 }],
    [500, { legs1: 0.71 }],
    [LEGS, { legs1: 0.71 }],
    [125, { legs1: 0.91 }],
    [125, { legs1: 1 }],
  ],
  [
    'a break, then another playlist',
    [BREAK, { legs1: 1 }],
    [1000, {}],
    [REST, { rest1: 0 }],
    [125, { rest1: 0.71 }],
    [125, { rest1: 1 }],
  ],
  [
    'another playlist while the break still fades',
    [BREAK, { legs1: 1 }],
    [500, { legs1: 0.71 }],
    [REST, { legs1: 0.71, rest1: 0 }],
    [125, { legs1: 0.5, rest1: 0.71 }],
    [125, { rest1: 1 }],
  ],
  [
    'silence while the break still fades',
    [BREAK, { legs1: 1 }],
    [500, { legs1: 0.71 }],
    [NOTHING, { legs1: 0.71 }],
    [125, { legs1: 0.5 }],
    [125, {}],
  ],
  [
    'a pause long after a break',
    [BREAK, { legs1: 1 }],
    [1000, {}],
    [REST, { rest1: 0 }],
    [250, { rest1: 1 }],
    [{ ...REST, playing: false }, {}],
    [REST, { rest1: 1 }],
  ],
  ['a break after a pause', [LEGS_PAUSED, {}], [BREAK, {}], [LEGS, { legs1: 0 }], [250, { legs1: 1 }]],
  [
    'a pause while two tracks change over',
    [REST, { legs1: 1, rest1: 0 }],
    [100, { legs1: 0.81, rest1: 0.59 }],
    [{ ...REST, playing: false }, {}],
    [1000, {}],
    [REST, { rest1: 1 }],
  ],
  ['the training is done', [{ playlistId: null, playing: false }, {}]],
  ['tracks end', ['track ends', { legs2: 1 }], ['track ends', { legs1: 1 }]],
])('%s', (_, ...steps) => {
  const { engine, decks, sound } = playing();
  for (const [what, expected] of steps) {
    if (typeof what === 'number') vi.advanceTimersByTime(what);
    else if (what === 'track ends') decks[engine.activeDeck].end();
    else engine.apply(what);
    expect(sound()).toEqual(expected);
  }
});

test('music that goes on after a pause or a break keeps its place', () => {
  const { engine, decks } = playing();
  const loads = decks.map((deck) => deck.loads);
  engine.apply(LEGS_PAUSED);
  engine.apply(LEGS);
  engine.apply(BREAK);
  vi.advanceTimersByTime(1000);
  engine.apply(LEGS);
  expect(decks.map((deck) => deck.loads)).toEqual(loads);
});

test('the next playlist is loaded ahead, after a running fade', () => {
  const { engine, decks } = playing();
  expect(decks[0].uri).toBe('rest1');
  engine.apply(REST);
  engine.preload('legs');
  expect(decks[0].loads + decks[1].loads).toBe(2);
  vi.advanceTimersByTime(250);
  expect(decks[1]).toMatchObject({ uri: 'legs1', playing: false, loads: 2 });
});

test('a new volume during a fade counts from the next step', () => {
  const { engine, sound } = playing();
  engine.apply(REST);
  vi.advanceTimersByTime(100);
  engine.setGain(0.5);
  expect(sound()).toEqual({ legs1: 0.81, rest1: 0.59 });
  vi.advanceTimersByTime(25);
  expect(sound()).toEqual({ legs1: 0.35, rest1: 0.35 });
});

test('renewed addresses start the track again, a playlist that is gone falls silent', () => {
  const { engine, decks, sound } = playing();
  engine.setPlaylists(library());
  expect(decks.map((deck) => deck.loads)).toEqual([1, 1]);
  engine.setPlaylists(library('?new'));
  expect(sound()).toEqual({ 'legs1?new': 1 });
  expect(decks[0].uri).toBe('rest1?new');
  engine.apply(LEGS_PAUSED);
  engine.setPlaylists(library('?newer'));
  expect(sound()).toEqual({});
  expect(decks[1].uri).toBe('legs1?newer');
  engine.apply(LEGS);
  engine.setPlaylists({ rest: playlist('rest') });
  expect([sound(), engine.current]).toEqual([{}, null]);
});

test('nothing sounds after the player has closed', () => {
  const { engine, decks, sound } = playing();
  engine.apply(REST);
  engine.release();
  expect(vi.getTimerCount()).toBe(0);
  engine.apply(LEGS);
  engine.preload('legs');
  decks[0].end();
  expect(sound()).toEqual({});
  expect(decks.every((deck) => deck.released)).toBe(true);
});
