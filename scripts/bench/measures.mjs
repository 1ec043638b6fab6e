// What is measured, in the order of the report. A measure gives its number and the most (or least) it should be;
// a function that fails is reported as not measured.
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { inRoot } from '../tools.mjs';
import { openLive, talk } from './live.mjs';
import { codeRun, enterTo, firstText, frames, median, openPage, tapTo } from './page.mjs';

const SLOWED = 4;

/** Everything that the first page loads, zipped, in kB. */
function firstCode(folder) {
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const scripts = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => readFileSync(join(folder, path)));
  return scripts.reduce((sum, script) => sum + gzipSync(script).length, 0) / 1000;
}

/** Code that comes after the first screen in a file of its own, zipped, in kB. */
function laterCode(folder, module) {
  const scripts = join(folder, '_expo/static/js/web');
  const file = readdirSync(scripts).find((name) => name.startsWith(`${module}-`) && name.endsWith('.js'));
  return gzipSync(readFileSync(join(scripts, file))).length / 1000;
}

/** What no user needs: stories, demos, their samples and sounds, and drawings that no screen shows. */
const FOR_MAKERS = /\/(stories|design-catalogue|demos|legacy|dev-music|equipment\/icons)\/|\/mockCast\./;

/** How much of it a build holds, in kB, as code for browser and phone or as a file of its own. */
function makersPart(folder) {
  const files = readdirSync(folder, { recursive: true });
  const maps = files.filter((name) => name.endsWith('.map'));
  const modules = maps.flatMap((name) => {
    const { sources, sourcesContent } = JSON.parse(readFileSync(join(folder, name), 'utf8'));
    return sources.map((source, place) => [source, sourcesContent[place]?.length ?? 0]);
  });
  const assets = files.map((name) => [`/${name}`, statSync(join(folder, name)).size]);
  return [...modules, ...assets].reduce((sum, [name, size]) => sum + (FOR_MAKERS.test(name) ? size : 0), 0) / 1000;
}

function androidBundle(folder) {
  const { bundle } = JSON.parse(readFileSync(join(folder, 'metadata.json'), 'utf8')).fileMetadata.android;
  return statSync(join(folder, bundle)).size / 1e6;
}

/** A start up to the text, normally and on a slow phone. Both pages take turns, since the machine's mood changes. */
const start = (name, text, times, options = () => ({})) =>
  [1, SLOWED].map((slowed) => ({
    name: slowed === 1 ? name : `${name}, processor slowed ${slowed} times`,
    unit: 'ms',
    async measure({ browser, app, bare, ...account }) {
      const { extra = 0, storageState } = options(account);
      const [empty, own] = [[], []];
      for (let visit = 0; visit < 7; visit++) {
        empty.push(await firstText(browser, bare.url, 'Melvora', { slowed }));
        own.push(await firstText(browser, app.url, text, { slowed, storageState }));
      }
      return { value: median(own), bare: median(empty), most: times * median(empty) + extra };
    },
  }));

/** How much code runs before the text stands there: no busy machine can spoil this number. */
const codeBefore = (name, text, most, storageOf = () => undefined) => ({
  name,
  unit: 'kB',
  measure: async ({ browser, app, bare, her }) => ({
    value: await codeRun(browser, app.url, text, storageOf(her)),
    bare: await codeRun(browser, bare.url, 'Melvora'),
    most,
  }),
});

/** Tabs change under her finger; the first change loads pictures, the later ones count. */
const tabChange = [1, SLOWED].map((slowed) => ({
  name: slowed === 1 ? 'Next tab drawn' : `Next tab drawn, processor slowed ${slowed} times`,
  unit: 'ms',
  async measure({ browser, app, her }) {
    const page = await openPage(browser, { slowed, storageState: her });
    await page.goto(app.url);
    const times = [];
    for (let turn = 0; turn < 6; turn++) {
      times.push(await tapTo(page, page.getByRole('tab', { name: 'Plany' }), 'Pomóż mi wybrać plan'));
      times.push(await tapTo(page, page.getByRole('tab', { name: 'Dziś' }), 'Na dziś'));
    }
    await page.context().close();
    return { value: median(times.slice(2)), most: slowed === 1 ? 100 : 400 };
  },
}));

const scroll = async (page) => {
  for (let turn = 0; turn < 60; turn++) {
    await page.mouse.wheel(0, 300);
    await page.waitForTimeout(50);
  }
};

/** On a slow phone her eyes see the frames; at full speed the work for each tells how much room is left. */
const smooth = (name, show) => [
  {
    name: `${name}, processor slowed ${SLOWED} times`,
    unit: 'frames/s',
    async measure(what) {
      const page = await openPage(what.browser, { slowed: SLOWED });
      await page.goto(what.bare.url);
      const { rate: bare } = await frames(page, () => scroll(page));
      await page.context().close();
      return { value: (await show(what, SLOWED)).rate, bare, least: 0.92 * bare };
    },
  },
  {
    name: `${name}, work for a frame`,
    unit: 'ms',
    measure: async (what) => ({ value: (await show(what, 1)).work, most: 8 }),
  },
];

async function scrollPlans({ browser, app, her }, slowed) {
  const page = await openPage(browser, { slowed, storageState: her });
  await page.route('**/rest/v1/v_program_detail*', async (route) => {
    const reply = await route.fetch();
    const plans = await reply.json();
    const copy = (_, place) => ({ ...plans[place % plans.length], id: place + 1, title: `Plan ${place + 1}` });
    await route.fulfill({ response: reply, json: Array.from({ length: 200 }, copy) });
  });
  await page.goto(`${app.url}/plans`);
  await page.getByText('200 planów').waitFor();
  await page.mouse.move(180, 500);
  const found = await frames(page, () => scroll(page));
  const tiles = await page.getByRole('button', { name: /Prowadzi/ }).count();
  if (tiles < 50) throw new Error(`the list ended after ${tiles} plans`); // standing still is always smooth
  await page.context().close();
  return found;
}

const today = {
  name: 'Today from five plans and three years of history',
  unit: 'ms',
  async measure() {
    const { runnerImport } = await import('vite');
    const resolve = { alias: { '@': inRoot('src') } };
    const { module } = await runnerImport(inRoot('scripts/bench/today.ts'), { configFile: false, resolve });
    const build = module.todayFromThreeYears(Date.now());
    const times = Array.from({ length: 50 }, () => {
      const start = performance.now();
      build();
      return performance.now() - start;
    });
    return { value: median(times), most: 5 };
  },
};

/** The page that draws a badge as a coin, from its first byte until the coin can be tossed. */
const coin = {
  name: `Coin of a new badge, processor slowed ${SLOWED} times`,
  unit: 'ms',
  async measure({ browser, bare }) {
    const { runnerImport } = await import('vite');
    const { module } = await runnerImport(inRoot('src/features/awards/coin/coinSceneHtml.ts'), { configFile: false });
    const params = JSON.stringify({ slug: 'seria-100', look: 'earned', mode: 'reveal' });
    const body = module.COIN_SCENE_HTML.replace('__COIN_PARAMS__', () => params);
    const [empty, times] = [[], []];
    for (let visit = 0; visit < 7; visit++) {
      empty.push(await firstText(browser, bare.url, 'Melvora', { slowed: SLOWED }));
      const page = await openPage(browser, { slowed: SLOWED });
      await page.addInitScript(() => {
        globalThis.ready = new Promise((resolve) => {
          globalThis.ReactNativeWebView = { postMessage: () => resolve(performance.now()) };
        });
      });
      await page.route('https://coin.test/', (route) => route.fulfill({ contentType: 'text/html', body }));
      await page.goto('https://coin.test/');
      times.push(await page.evaluate(() => globalThis.ready));
      await page.context().close();
    }
    return { value: median(times), bare: median(empty), most: 1.3 * median(empty) };
  },
};

const swipe = async (page, from, to) => {
  await page.mouse.move(from, 400);
  await page.mouse.down();
  await page.mouse.move(to, 400, { steps: 12 });
  await page.mouse.up();
  await page.waitForTimeout(400);
};

async function swipeParts({ browser, app, her }, slowed) {
  const page = await openPage(browser, { slowed, storageState: her });
  await page.goto(`${app.url}/training/302`);
  await page.getByRole('button', { name: 'Rozpocznij trening' }).click({ force: true });
  await page.waitForTimeout(2000);
  const found = await frames(page, async () => {
    for (let turn = 0; turn < 6; turn++) await (turn % 2 ? swipe(page, 60, 320) : swipe(page, 320, 60));
  });
  await page.context().close();
  return found;
}

async function chat(what, slowed) {
  const page = await openLive(what, slowed);
  const found = await frames(page, () => talk(page));
  await page.context().close();
  return found;
}

const ownMessage = {
  name: 'Own chat message on the screen',
  unit: 'ms',
  async measure(what) {
    const page = await openLive(what);
    const times = [];
    for (const text of ['Raz', 'Dwa', 'Trzy', 'Cztery', 'Pięć']) {
      await page.getByRole('textbox').fill(text);
      times.push(await enterTo(page, text));
    }
    await page.context().close();
    return { value: median(times), most: 50 };
  },
};

/** What stays in memory of trainings that were opened and closed again. */
const memory = {
  name: 'Memory kept after 50 trainings opened and closed',
  unit: 'MB',
  async measure({ browser, app, her }) {
    const page = await openPage(browser, { storageState: her });
    const session = await page.context().newCDPSession(page);
    const used = async () => {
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
    for (let turn = 0; turn < 5; turn++) await openAndClose(); // the first ones fill caches
    const before = await used();
    for (let turn = 0; turn < 50; turn++) await openAndClose();
    const value = (await used()) - before;
    await page.context().close();
    return { value, most: 5 };
  },
};

export const MEASURES = [
  {
    name: 'First code in the browser, zipped',
    unit: 'kB',
    measure: ({ app, bare }) => ({ value: firstCode(app.folder), bare: firstCode(bare.folder), most: 750 }),
  },
  {
    name: 'Code that follows the first screen, zipped',
    unit: 'kB',
    measure: ({ app }) => ({ value: laterCode(app.folder, 'laterScreens'), most: 500 }),
  },
  {
    name: 'Tools that only staff load, zipped',
    unit: 'kB',
    measure: ({ app }) => ({ value: laterCode(app.folder, 'toolScreens'), most: 30 }),
  },
  {
    name: 'Demos, stories and samples in a build for users',
    unit: 'kB',
    measure: ({ app }) => ({ value: makersPart(app.folder), most: 0 }),
  },
  {
    name: 'Android bundle',
    unit: 'MB',
    measure: ({ app, bare }) => ({ value: androidBundle(app.folder), bare: androidBundle(bare.folder), most: 7 }),
  },
  codeBefore('Code run before the sign-in screen', 'Ćwicz w domu', 700),
  codeBefore('Code run before Today', 'Na dziś', 870, (her) => her),
  ...start('Start to the sign-in screen', 'Ćwicz w domu', 1.5),
  ...start('Start to Today, plans from the cache', 'Na dziś', 1.7, ({ her, answer }) => ({
    storageState: her,
    extra: answer,
  })),
  ...tabChange,
  ...smooth('Scrolling 200 plans', scrollPlans),
  ...smooth('Swiping between parts', swipeParts),
  ...smooth('Chat at 20 messages a second', chat),
  ownMessage,
  today,
  coin,
  memory,
];
