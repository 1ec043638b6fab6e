import { beforeEach, expect, test, vi } from 'vitest';

const STORAGE_KEY = 'player-settings-storage';

async function loadSettingsStore(storedText?: string) {
  if (storedText !== undefined) localStorage.setItem(STORAGE_KEY, storedText);
  vi.resetModules();
  const storeModule = await import('./usePlayerSettingsStore');
  await vi.waitFor(() => expect(storeModule.usePlayerSettingsStore.persist.hasHydrated()).toBe(true));
  return storeModule;
}

beforeEach(() => localStorage.clear());

test.each([
  ['nothing is stored', undefined, {}],
  ['the stored text is damaged', '{"state":', {}],
  [
    'version 2 is stored, and keeps the volume but not the appearance of the video',
    JSON.stringify({ state: { videoAlignment: 'top', blurBackground: true, voiceVolume: 40 }, version: 2 }),
    { voiceVolume: 40 },
  ],
  [
    'the current version is stored',
    JSON.stringify({ state: { videoAlignment: 'top', captionsEnabled: true }, version: 3 }),
    { videoAlignment: 'top', captionsEnabled: true },
  ],
])('loads the settings when %s', async (_, storedText, expectedSettings) => {
  const { usePlayerSettingsStore, PLAYER_SETTINGS_DEFAULTS } = await loadSettingsStore(storedText);
  expect(usePlayerSettingsStore.getState()).toMatchObject({ ...PLAYER_SETTINGS_DEFAULTS, ...expectedSettings });
});

test('stores a changed setting on the device', async () => {
  const { usePlayerSettingsStore } = await loadSettingsStore();
  usePlayerSettingsStore.getState().setVideoMuted(true);
  await vi.waitFor(() =>
    expect(JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '')).toMatchObject({
      state: { videoMuted: true },
      version: 3,
    }),
  );
});

test('rounds volumes to whole percentages, and replaces an unknown live quality with the default', async () => {
  const { usePlayerSettingsStore, wholePercent } = await loadSettingsStore();
  const volumes = [Number.NaN, -5, 250, 49.5, 49.4];
  expect(volumes.map(wholePercent)).toEqual([100, 0, 100, 50, 49]);
  usePlayerSettingsStore.getState().setLiveQuality('1080p');
  expect(usePlayerSettingsStore.getState().liveQuality).toBe('auto');
});
