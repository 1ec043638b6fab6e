import { describe, expect, it } from 'vitest';
import { initialLiveControls, type LiveControlsEvent, nextLiveControls } from './roomControls';

describe('the controls on top of the video', () => {
  const controlsAfter = (pinned: boolean, ...events: LiveControlsEvent[]) =>
    events.reduce((state, event) => nextLiveControls(state, event, pinned), initialLiveControls());
  const holdEvent = { type: 'hold' } as const;
  const tapEvent = { type: 'tap' } as const;
  const touchEvent = { type: 'touch' } as const;

  it('hide after the countdown, which restarts when the user touches the screen', () => {
    expect(controlsAfter(false, holdEvent)).toEqual({ visible: true, countdown: { running: true, id: 1 } });
    expect(controlsAfter(false, holdEvent, { type: 'timeout', id: 1 }).visible).toBe(false);
    expect(controlsAfter(false, holdEvent, touchEvent, { type: 'timeout', id: 1 }).visible).toBe(true);
    expect(controlsAfter(false, holdEvent, touchEvent, { type: 'timeout', id: 2 }).visible).toBe(false);
  });

  it('hide and appear on a tap, and do not appear on other touches', () => {
    expect(controlsAfter(false, holdEvent, tapEvent)).toEqual({ visible: false, countdown: { running: false, id: 1 } });
    expect(controlsAfter(false, holdEvent, tapEvent, touchEvent).visible).toBe(false);
    expect(controlsAfter(false, holdEvent, tapEvent, tapEvent)).toEqual({
      visible: true,
      countdown: { running: true, id: 2 },
    });
  });

  it('stay visible while they are pinned', () => {
    const pinnedState = controlsAfter(true, holdEvent, tapEvent, { type: 'timeout', id: 1 });
    expect(pinnedState).toEqual({ visible: true, countdown: { running: false, id: 1 } });
    const hiddenState = controlsAfter(false, holdEvent, tapEvent);
    expect(nextLiveControls(hiddenState, holdEvent, true).visible).toBe(true);
  });
});
