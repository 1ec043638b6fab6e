// Measures how quickly the app reacts to the user.
import { resolveFromRoot } from '../tools.mjs';
import { openLiveRoom } from './live.mjs';
import { CPU_SLOWDOWN, measureEnterKey, measureTap, median, openPage } from './page.mjs';

/** Measures how long it takes to switch tabs. The first two results are ignored, because the tabs still load images. */
export const tabSwitchBenchmarks = [1, CPU_SLOWDOWN].map((cpuSlowdown) => ({
  name: cpuSlowdown === 1 ? 'Switch to another tab' : `Switch to another tab, CPU ${cpuSlowdown} times slower`,
  unit: 'ms',
  async measure({ browser, app, userStorage }) {
    const page = await openPage(browser, { cpuSlowdown, storageState: userStorage });
    await page.goto(app.url);
    const switchTimesMs = [];
    for (let repetition = 0; repetition < 6; repetition++) {
      switchTimesMs.push(await measureTap(page, page.getByRole('tab', { name: 'Plany' }), 'Pomóż mi wybrać plan'));
      switchTimesMs.push(await measureTap(page, page.getByRole('tab', { name: 'Dziś' }), 'Na dziś'));
    }
    await page.context().close();
    return { value: median(switchTimesMs.slice(2)), max: cpuSlowdown === 1 ? 100 : 400 };
  },
}));

export const ownMessageBenchmark = {
  name: 'Sent chat message becomes visible',
  unit: 'ms',
  async measure(benchmarkContext) {
    const page = await openLiveRoom(benchmarkContext);
    const displayTimesMs = [];
    for (const messageText of ['Raz', 'Dwa', 'Trzy', 'Cztery', 'Pięć']) {
      await page.getByRole('textbox').fill(messageText);
      displayTimesMs.push(await measureEnterKey(page, messageText));
    }
    await page.context().close();
    return { value: median(displayTimesMs), max: 50 };
  },
};

export const todayCalculationBenchmark = {
  name: 'Calculation of the Today tab from three years of history',
  unit: 'ms',
  async measure() {
    const { runnerImport } = await import('vite');
    const resolve = { alias: { '@': resolveFromRoot('src') } };
    const { module } = await runnerImport(resolveFromRoot('scripts/bench/today.ts'), { configFile: false, resolve });
    const calculateDashboard = module.createDashboardCalculation(Date.now());
    const calculationTimesMs = Array.from({ length: 50 }, () => {
      const startedAt = performance.now();
      calculateDashboard();
      return performance.now() - startedAt;
    });
    return { value: median(calculationTimesMs), max: 5 };
  },
};
