import { expect, it, test } from 'vitest';
import { backToPlanSteps, bravoUnavailable } from './exit';

const read = { failed: false, loading: false };
const failed = { ...read, failed: true };
const loading = { ...read, loading: true };

it.each([
  [undefined, { found: true, canShow: true, active: failed }],
  ['loadError', { found: true, canShow: false, active: failed }],
  ['loading', { found: true, canShow: false, active: loading, catalog: failed }],
  ['inactive', { found: true, canShow: false }],
  ['loadError', { found: false, canShow: false, active: loading, catalog: failed }],
  ['loading', { found: false, canShow: true, catalog: loading }],
  ['missing', { found: false, canShow: true }],
])('%s', (state, reads) => {
  expect(bravoUnavailable({ active: read, catalog: read, ...reads })).toBe(state);
});

test('the way back to the plan ends on its screen, once', () => {
  const plan = (id: string) => ({ name: 'program/active/[id]', params: { id } });
  const to = '/program/active/2';
  expect(backToPlanSteps([{ name: '(tabs)' }, plan('2'), { name: 'training/complete/[id]' }], '2')).toEqual([
    { kind: 'dismissTo', to },
  ]);
  expect(backToPlanSteps([{ name: '(tabs)' }, plan('3')], '2')).toEqual([{ kind: 'today' }, { kind: 'push', to }]);
});
