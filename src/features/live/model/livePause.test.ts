import { describe, expect, it } from 'vitest';
import { resumeNotice, resumePosition, shouldSnapToLiveEdge } from './livePause';

const MINUTE_MS = 60_000;

describe('the end of a pause', () => {
  it.each([
    [0, false, 'Wracasz na żywo'],
    [15_000, false, 'Wracasz na żywo'],
    [15_001, true, 'Wracasz na żywo'],
    [MINUTE_MS - 1, true, 'Wracasz na żywo'],
    [MINUTE_MS, true, 'Wracasz na żywo po 1 min przerwy'],
    [3 * MINUTE_MS + 5000, true, 'Wracasz na żywo po 3 min przerwy'],
  ])('after %s ms continues at the live edge: %s', (pausedMs, toEdge, notice) => {
    expect(shouldSnapToLiveEdge(pausedMs, true)).toBe(toEdge);
    expect(shouldSnapToLiveEdge(pausedMs, false)).toBe(false);
    expect(resumeNotice(pausedMs)).toBe(notice);
  });

  it('keeps the delay behind the live edge when the pause was short', () => {
    expect(resumePosition({ at: 1000, position: 40 }, 11_000)).toBe(50);
    expect(resumePosition({ at: 1000, position: 40 }, 0)).toBe(40);
    expect(resumePosition({ at: 1000 }, 11_000)).toBeUndefined();
  });
});
