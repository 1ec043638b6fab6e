import { expect, it, test } from 'vitest';
import { backToPlanSteps, getBravoUnavailableState } from './bravoExit';

it.each([
  [undefined, { isFound: true, canShowBravo: true, failed: true }],
  ['loadError', { isFound: true, canShowBravo: false, failed: true, loading: true }],
  ['loading', { isFound: false, canShowBravo: true, loading: true }],
  ['inactive', { isFound: true, canShowBravo: false }],
  ['missing', { isFound: false, canShowBravo: true }],
])('getBravoUnavailableState returns %s', (state, status) => {
  expect(getBravoUnavailableState({ failed: false, loading: false, ...status })).toBe(state);
});

test('goes back to the plan screen if it is open, and opens it above the Today tab otherwise', () => {
  const plan = (id: string) => ({ name: 'program/active/[id]', params: { id } });
  const to = '/program/active/2';
  expect(backToPlanSteps([{ name: '(tabs)' }, plan('2'), { name: 'training/complete/[id]' }], '2')).toEqual([
    { kind: 'dismissTo', to },
  ]);
  expect(backToPlanSteps([{ name: '(tabs)' }, plan('3')], '2')).toEqual([{ kind: 'today' }, { kind: 'push', to }]);
});
