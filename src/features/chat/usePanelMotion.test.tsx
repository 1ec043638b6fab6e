import { cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { panelMotion, usePanelMotion } from './usePanelMotion';

const snapPoints = { peek: 600, half: 400 };
const renderPanelMotion = (chatTop: number) =>
  renderHook(
    (props) => usePanelMotion({ mode: 'peek', rests: snapPoints, joined: true, typing: false, still: true, ...props }),
    {
      initialProps: { chatTop },
    },
  );
const getPanelTop = () => panelMotion.top.value;

afterEach(cleanup);

test('when one live room replaces another, only the newer room moves the panel', () => {
  const olderPanel = renderPanelMotion(600);
  expect(getPanelTop()).toBe(600);
  const newerPanel = renderPanelMotion(500);
  olderPanel.rerender({ chatTop: 550 });
  expect(getPanelTop()).toBe(500);
  olderPanel.unmount();
  expect(getPanelTop()).toBe(500);
  newerPanel.rerender({ chatTop: 400 });
  expect(getPanelTop()).toBe(400);
  newerPanel.unmount();
  expect(getPanelTop()).toBe(-1);
});
