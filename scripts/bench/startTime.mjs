// Measures how long the app and the page of a new badge need to start.
import { resolveFromRoot } from '../tools.mjs';
import { CPU_SLOWDOWN, measureExecutedCode, measureFirstVisit, median, openPage } from './page.mjs';

/**
 * Measures the time until `expectedText` is visible, with a normal and with a slow CPU. The target is `maxRatio` times
 * the time that the empty app needs, plus `extraMs`. The two apps are measured alternately, because the speed of the
 * machine varies over time.
 */
const createStartBenchmarks = (name, expectedText, maxRatio, getPageOptions = () => ({})) =>
  [1, CPU_SLOWDOWN].map((cpuSlowdown) => ({
    name: cpuSlowdown === 1 ? name : `${name}, CPU ${cpuSlowdown} times slower`,
    unit: 'ms',
    async measure({ browser, app, emptyApp, ...account }) {
      const { extraMs = 0, storageState } = getPageOptions(account);
      const [emptyAppTimes, appTimes] = [[], []];
      for (let visit = 0; visit < 7; visit++) {
        emptyAppTimes.push(await measureFirstVisit(browser, emptyApp.url, 'Melvora', { cpuSlowdown }));
        appTimes.push(await measureFirstVisit(browser, app.url, expectedText, { cpuSlowdown, storageState }));
      }
      return {
        value: median(appTimes),
        emptyAppValue: median(emptyAppTimes),
        max: maxRatio * median(emptyAppTimes) + extraMs,
      };
    },
  }));

/** Measures how much code runs before the text is visible. Unlike a duration, this is the same on a busy machine. */
const createExecutedCodeBenchmark = (name, expectedText, maxKb, getStorageState = () => undefined) => ({
  name,
  unit: 'kB',
  measure: async ({ browser, app, emptyApp, userStorage }) => ({
    value: await measureExecutedCode(browser, app.url, expectedText, getStorageState(userStorage)),
    emptyAppValue: await measureExecutedCode(browser, emptyApp.url, 'Melvora'),
    max: maxKb,
  }),
});

export const startBenchmarks = [
  createExecutedCodeBenchmark('Code executed before the sign-in screen', 'Ćwicz w domu', 700),
  createExecutedCodeBenchmark('Code executed before the Today tab', 'Na dziś', 870, (userStorage) => userStorage),
  ...createStartBenchmarks('Start to the sign-in screen', 'Ćwicz w domu', 1.5),
  ...createStartBenchmarks('Start to the Today tab, with cached plans', 'Na dziś', 1.7, ({ userStorage, answer }) => ({
    storageState: userStorage,
    extraMs: answer,
  })),
];

/** Measures the page that shows a badge as a 3D coin, from the start of the page until it reports that it is ready. */
export const coinBenchmark = {
  name: `Coin of a new badge, CPU ${CPU_SLOWDOWN} times slower`,
  unit: 'ms',
  async measure({ browser, emptyApp }) {
    const { runnerImport } = await import('vite');
    const { module } = await runnerImport(resolveFromRoot('src/features/awards/coin/coinSceneHtml.ts'), {
      configFile: false,
    });
    const coinParams = JSON.stringify({ slug: 'seria-100', look: 'earned', mode: 'reveal' });
    const coinPageHtml = module.COIN_SCENE_HTML.replace('__COIN_PARAMS__', () => coinParams);
    const [emptyAppTimes, coinTimesMs] = [[], []];
    for (let visit = 0; visit < 7; visit++) {
      emptyAppTimes.push(await measureFirstVisit(browser, emptyApp.url, 'Melvora', { cpuSlowdown: CPU_SLOWDOWN }));
      const page = await openPage(browser, { cpuSlowdown: CPU_SLOWDOWN });
      await page.addInitScript(() => {
        globalThis.ready = new Promise((resolve) => {
          globalThis.ReactNativeWebView = { postMessage: () => resolve(performance.now()) };
        });
      });
      await page.route('https://coin.test/', (route) =>
        route.fulfill({ contentType: 'text/html', body: coinPageHtml }),
      );
      await page.goto('https://coin.test/');
      coinTimesMs.push(await page.evaluate(() => globalThis.ready));
      await page.context().close();
    }
    return { value: median(coinTimesMs), emptyAppValue: median(emptyAppTimes), max: 1.3 * median(emptyAppTimes) };
  },
};
