// The benchmarks, in the order of the report. The method `measure` returns:
// - `value`: the result for the app, in `unit`;
// - `max` or `min`: the target;
// - `emptyAppValue`: the same measurement for an app that only shows one word, if it is useful for comparison.
// If the method throws an error, the report says that the value was not measured.
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { resolveFromRoot } from '../tools.mjs';
import { openLiveRoom, simulateConversation } from './live.mjs';
import {
  frames,
  measureEnterKey,
  measureExecutedCode,
  measureFirstVisit,
  measureTap,
  median,
  openPage,
} from './page.mjs';

const CPU_SLOWDOWN = 4;

/** Returns the compressed size of the scripts that the first page loads. */
function getInitialCodeKb(folder) {
  const html = readFileSync(join(folder, 'index.html'), 'utf8');
  const scripts = [...html.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => readFileSync(join(folder, path)));
  return scripts.reduce((sum, script) => sum + gzipSync(script).length, 0) / 1000;
}

/** Returns the compressed size of a script that is loaded after the first screen. */
function getLazyCodeKb(folder, module) {
  const scripts = join(folder, '_expo/static/js/web');
  const file = readdirSync(scripts).find((name) => name.startsWith(`${module}-`) && name.endsWith('.js'));
  return gzipSync(readFileSync(join(scripts, file))).length / 1000;
}

/** Files that users do not need: demo screens, their sample data and sounds, and icons that no screen shows. */
const DEVELOPMENT_FILES = /\/(stories|design-catalogue|demos|legacy|dev-music|equipment\/icons)\/|\/mockCast\./;

/** Returns the size of these files in a build. The source maps tell which of them are part of a bundle. */
function getDevelopmentFilesKb(folder) {
  const files = readdirSync(folder, { recursive: true });
  const maps = files.filter((name) => name.endsWith('.map'));
  const modules = maps.flatMap((name) => {
    const { sources, sourcesContent } = JSON.parse(readFileSync(join(folder, name), 'utf8'));
    return sources.map((source, index) => [source, sourcesContent[index]?.length ?? 0]);
  });
  const assets = files.map((name) => [`/${name}`, statSync(join(folder, name)).size]);
  return (
    [...modules, ...assets].reduce((sum, [name, size]) => sum + (DEVELOPMENT_FILES.test(name) ? size : 0), 0) / 1000
  );
}

function getAndroidBundleMb(folder) {
  const { bundle } = JSON.parse(readFileSync(join(folder, 'metadata.json'), 'utf8')).fileMetadata.android;
  return statSync(join(folder, bundle)).size / 1e6;
}

/**
 * Measures the time until the text is visible, with a normal and with a slow CPU. The target is `maxRatio` times the
 * time of the empty app, plus `extraMs`. Both apps are measured alternately, because the speed of the machine varies
 * over time.
 */
const createStartBenchmarks = (name, text, maxRatio, getOptions = () => ({})) =>
  [1, CPU_SLOWDOWN].map((cpuSlowdown) => ({
    name: cpuSlowdown === 1 ? name : `${name}, CPU ${cpuSlowdown} times slower`,
    unit: 'ms',
    async measure({ browser, app, emptyApp, ...account }) {
      const { extraMs = 0, storageState } = getOptions(account);
      const [emptyAppTimes, appTimes] = [[], []];
      for (let visit = 0; visit < 7; visit++) {
        emptyAppTimes.push(await measureFirstVisit(browser, emptyApp.url, 'Melvora', { cpuSlowdown }));
        appTimes.push(await measureFirstVisit(browser, app.url, text, { cpuSlowdown, storageState }));
      }
      return {
        value: median(appTimes),
        emptyAppValue: median(emptyAppTimes),
        max: maxRatio * median(emptyAppTimes) + extraMs,
      };
    },
  }));

/** Measures how much code runs until the text is visible. Unlike a time, the result is the same on a busy machine. */
const createCodeBenchmark = (name, text, max, getStorage = () => undefined) => ({
  name,
  unit: 'kB',
  measure: async ({ browser, app, emptyApp, userStorage }) => ({
    value: await measureExecutedCode(browser, app.url, text, getStorage(userStorage)),
    emptyAppValue: await measureExecutedCode(browser, emptyApp.url, 'Melvora'),
    max,
  }),
});

/** Measures how long it takes to switch to another tab. The first two times are ignored: the tabs load images then. */
const tabBenchmarks = [1, CPU_SLOWDOWN].map((cpuSlowdown) => ({
  name: cpuSlowdown === 1 ? 'Switch to another tab' : `Switch to another tab, CPU ${cpuSlowdown} times slower`,
  unit: 'ms',
  async measure({ browser, app, userStorage }) {
    const page = await openPage(browser, { cpuSlowdown, storageState: userStorage });
    await page.goto(app.url);
    const times = [];
    for (let turn = 0; turn < 6; turn++) {
      times.push(await measureTap(page, page.getByRole('tab', { name: 'Plany' }), 'Pomóż mi wybrać plan'));
      times.push(await measureTap(page, page.getByRole('tab', { name: 'Dziś' }), 'Na dziś'));
    }
    await page.context().close();
    return { value: median(times.slice(2)), max: cpuSlowdown === 1 ? 100 : 400 };
  },
}));

const scroll = async (page) => {
  for (let turn = 0; turn < 60; turn++) {
    await page.mouse.wheel(0, 300);
    await page.waitForTimeout(50);
  }
};

/**
 * Measures the frames per second with a slow CPU, and the CPU time that each frame needs with a normal CPU.
 * `measureFrames` opens a screen, uses it, and returns the result of `frames`.
 */
const createFrameBenchmarks = (name, measureFrames) => [
  {
    name: `${name}, CPU ${CPU_SLOWDOWN} times slower`,
    unit: 'frames/s',
    async measure(context) {
      const page = await openPage(context.browser, { cpuSlowdown: CPU_SLOWDOWN });
      await page.goto(context.emptyApp.url);
      const { framesPerSecond: emptyAppValue } = await frames(page, () => scroll(page));
      await page.context().close();
      return {
        value: (await measureFrames(context, CPU_SLOWDOWN)).framesPerSecond,
        emptyAppValue,
        min: 0.92 * emptyAppValue,
      };
    },
  },
  {
    name: `${name}, CPU time per frame`,
    unit: 'ms',
    measure: async (context) => ({ value: (await measureFrames(context, 1)).workPerFrameMs, max: 8 }),
  },
];

async function measurePlanScrolling({ browser, app, userStorage }, cpuSlowdown) {
  const page = await openPage(browser, { cpuSlowdown, storageState: userStorage });
  await page.route('**/rest/v1/v_program_detail*', async (route) => {
    const response = await route.fetch();
    const plans = await response.json();
    const copyPlan = (_, index) => ({ ...plans[index % plans.length], id: index + 1, title: `Plan ${index + 1}` });
    await route.fulfill({ response, json: Array.from({ length: 200 }, copyPlan) });
  });
  await page.goto(`${app.url}/plans`);
  await page.getByText('200 planów').waitFor();
  await page.mouse.move(180, 500);
  const result = await frames(page, () => scroll(page));
  const planCount = await page.getByRole('button', { name: /Prowadzi/ }).count();
  // A list that cannot scroll would have a good result, too.
  if (planCount < 50) throw new Error(`the list ended after ${planCount} plans`);
  await page.context().close();
  return result;
}

const today = {
  name: 'Calculation of the Today tab from three years of history',
  unit: 'ms',
  async measure() {
    const { runnerImport } = await import('vite');
    const resolve = { alias: { '@': resolveFromRoot('src') } };
    const { module } = await runnerImport(resolveFromRoot('scripts/bench/today.ts'), { configFile: false, resolve });
    const calculate = module.createDashboardCalculation(Date.now());
    const times = Array.from({ length: 50 }, () => {
      const start = performance.now();
      calculate();
      return performance.now() - start;
    });
    return { value: median(times), max: 5 };
  },
};

/** Measures the page that shows a badge as a 3D coin, from the start of the page until it reports that it is ready. */
const coinBenchmark = {
  name: `Coin of a new badge, CPU ${CPU_SLOWDOWN} times slower`,
  unit: 'ms',
  async measure({ browser, emptyApp }) {
    const { runnerImport } = await import('vite');
    const { module } = await runnerImport(resolveFromRoot('src/features/awards/coin/coinSceneHtml.ts'), {
      configFile: false,
    });
    const params = JSON.stringify({ slug: 'seria-100', look: 'earned', mode: 'reveal' });
    const body = module.COIN_SCENE_HTML.replace('__COIN_PARAMS__', () => params);
    const [emptyAppTimes, coinTimes] = [[], []];
    for (let visit = 0; visit < 7; visit++) {
      emptyAppTimes.push(await measureFirstVisit(browser, emptyApp.url, 'Melvora', { cpuSlowdown: CPU_SLOWDOWN }));
      const page = await openPage(browser, { cpuSlowdown: CPU_SLOWDOWN });
      await page.addInitScript(() => {
        globalThis.ready = new Promise((resolve) => {
          globalThis.ReactNativeWebView = { postMessage: () => resolve(performance.now()) };
        });
      });
      await page.route('https://coin.test/', (route) => route.fulfill({ contentType: 'text/html', body }));
      await page.goto('https://coin.test/');
      coinTimes.push(await page.evaluate(() => globalThis.ready));
      await page.context().close();
    }
    return { value: median(coinTimes), emptyAppValue: median(emptyAppTimes), max: 1.3 * median(emptyAppTimes) };
  },
};

const swipe = async (page, from, to) => {
  await page.mouse.move(from, 400);
  await page.mouse.down();
  await page.mouse.move(to, 400, { steps: 12 });
  await page.mouse.up();
  await page.waitForTimeout(400);
};

async function measurePartSwiping({ browser, app, userStorage }, cpuSlowdown) {
  const page = await openPage(browser, { cpuSlowdown, storageState: userStorage });
  await page.goto(`${app.url}/training/302`);
  await page.getByRole('button', { name: 'Rozpocznij trening' }).click({ force: true });
  await page.waitForTimeout(2000);
  const result = await frames(page, async () => {
    for (let turn = 0; turn < 6; turn++) await (turn % 2 ? swipe(page, 60, 320) : swipe(page, 320, 60));
  });
  await page.context().close();
  return result;
}

async function measureChat(context, cpuSlowdown) {
  const page = await openLiveRoom(context, cpuSlowdown);
  const result = await frames(page, () => simulateConversation(page));
  await page.context().close();
  return result;
}

const ownMessageBenchmark = {
  name: 'Sent chat message becomes visible',
  unit: 'ms',
  async measure(context) {
    const page = await openLiveRoom(context);
    const times = [];
    for (const text of ['Raz', 'Dwa', 'Trzy', 'Cztery', 'Pięć']) {
      await page.getByRole('textbox').fill(text);
      times.push(await measureEnterKey(page, text));
    }
    await page.context().close();
    return { value: median(times), max: 50 };
  },
};

/** Finds memory leaks: measures how much more memory the app uses after many trainings were opened and closed. */
const memoryBenchmark = {
  name: 'Memory growth after 50 trainings were opened and closed',
  unit: 'MB',
  async measure({ browser, app, userStorage }) {
    const page = await openPage(browser, { storageState: userStorage });
    const session = await page.context().newCDPSession(page);
    const getUsedMb = async () => {
      await session.send('HeapProfiler.collectGarbage');
      return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
    };
    const playerButton = page.getByRole('button', { name: 'Części', exact: true });
    const openAndClose = async () => {
      await page.getByRole('button', { name: 'Rozpocznij trening' }).first().click();
      await playerButton.waitFor();
      await page.goBack();
      await playerButton.waitFor({ state: 'detached' });
    };
    await page.goto(app.url);
    for (let turn = 0; turn < 5; turn++) await openAndClose(); // The first trainings fill caches, which is no leak.
    const usedBeforeMb = await getUsedMb();
    for (let turn = 0; turn < 50; turn++) await openAndClose();
    const value = (await getUsedMb()) - usedBeforeMb;
    await page.context().close();
    return { value, max: 5 };
  },
};

export const BENCHMARKS = [
  {
    name: 'JavaScript of the first page, compressed',
    unit: 'kB',
    measure: ({ app, emptyApp }) => ({
      value: getInitialCodeKb(app.folder),
      emptyAppValue: getInitialCodeKb(emptyApp.folder),
      max: 750,
    }),
  },
  {
    name: 'JavaScript that is loaded after the first screen, compressed',
    unit: 'kB',
    measure: ({ app }) => ({ value: getLazyCodeKb(app.folder, 'laterScreens'), max: 500 }),
  },
  {
    name: 'JavaScript of the tester tools, compressed',
    unit: 'kB',
    measure: ({ app }) => ({ value: getLazyCodeKb(app.folder, 'toolScreens'), max: 30 }),
  },
  {
    name: 'Demo screens and sample data in a build for users',
    unit: 'kB',
    measure: ({ app }) => ({ value: getDevelopmentFilesKb(app.folder), max: 0 }),
  },
  {
    name: 'Android bundle',
    unit: 'MB',
    measure: ({ app, emptyApp }) => ({
      value: getAndroidBundleMb(app.folder),
      emptyAppValue: getAndroidBundleMb(emptyApp.folder),
      max: 7,
    }),
  },
  createCodeBenchmark('Code executed before the sign-in screen', 'Ćwicz w domu', 700),
  createCodeBenchmark('Code executed before the Today tab', 'Na dziś', 870, (userStorage) => userStorage),
  ...createStartBenchmarks('Start to the sign-in screen', 'Ćwicz w domu', 1.5),
  ...createStartBenchmarks('Start to the Today tab, with cached plans', 'Na dziś', 1.7, ({ userStorage, answer }) => ({
    storageState: userStorage,
    extraMs: answer,
  })),
  ...tabBenchmarks,
  ...createFrameBenchmarks('Scrolling 200 plans', measurePlanScrolling),
  ...createFrameBenchmarks('Swiping between parts of a training', measurePartSwiping),
  ...createFrameBenchmarks('Chat with 20 messages per second', measureChat),
  ownMessageBenchmark,
  today,
  coinBenchmark,
  memoryBenchmark,
];
