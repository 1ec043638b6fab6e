// Measures how smoothly the app moves while the user scrolls, swipes or chats.
import { openLiveRoom, simulateConversation } from './live.mjs';
import { CPU_SLOWDOWN, frames, openPage } from './page.mjs';

const scrollDown = async (page) => {
  for (let scrollStep = 0; scrollStep < 60; scrollStep++) {
    await page.mouse.wheel(0, 300);
    await page.waitForTimeout(50);
  }
};

/**
 * Measures the frames per second with a slow CPU, and the CPU time per frame with a normal CPU. `measureScreenFrames`
 * opens a screen, uses it, and returns the result of `frames`.
 */
const createFrameBenchmarks = (name, measureScreenFrames) => [
  {
    name: `${name}, CPU ${CPU_SLOWDOWN} times slower`,
    unit: 'frames/s',
    async measure(benchmarkContext) {
      const page = await openPage(benchmarkContext.browser, { cpuSlowdown: CPU_SLOWDOWN });
      await page.goto(benchmarkContext.emptyApp.url);
      const { framesPerSecond: emptyAppValue } = await frames(page, () => scrollDown(page));
      await page.context().close();
      return {
        value: (await measureScreenFrames(benchmarkContext, CPU_SLOWDOWN)).framesPerSecond,
        emptyAppValue,
        min: 0.92 * emptyAppValue,
      };
    },
  },
  {
    name: `${name}, CPU time per frame`,
    unit: 'ms',
    measure: async (benchmarkContext) => ({
      value: (await measureScreenFrames(benchmarkContext, 1)).workPerFrameMs,
      max: 8,
    }),
  },
];

async function measurePlanScrolling({ browser, app, userStorage }, cpuSlowdown) {
  const page = await openPage(browser, { cpuSlowdown, storageState: userStorage });
  await page.route('**/rest/v1/v_program_detail*', async (route) => {
    const response = await route.fetch();
    const samplePlans = await response.json();
    const createPlanCopy = (_, index) => ({
      ...samplePlans[index % samplePlans.length],
      id: index + 1,
      title: `Plan ${index + 1}`,
    });
    await route.fulfill({ response, json: Array.from({ length: 200 }, createPlanCopy) });
  });
  await page.goto(`${app.url}/plans`);
  await page.getByText('200 planów').waitFor();
  await page.mouse.move(180, 500);
  const frameMeasurement = await frames(page, () => scrollDown(page));
  const planCount = await page.getByRole('button', { name: /Prowadzi/ }).count();
  // A list that cannot scroll would also have a good result.
  if (planCount < 50) throw new Error(`the list ended after ${planCount} plans`);
  await page.context().close();
  return frameMeasurement;
}

const swipeHorizontally = async (page, fromX, toX) => {
  await page.mouse.move(fromX, 400);
  await page.mouse.down();
  await page.mouse.move(toX, 400, { steps: 12 });
  await page.mouse.up();
  await page.waitForTimeout(400);
};

async function measurePartSwiping({ browser, app, userStorage }, cpuSlowdown) {
  const page = await openPage(browser, { cpuSlowdown, storageState: userStorage });
  await page.goto(`${app.url}/training/302`);
  await page.getByRole('button', { name: 'Rozpocznij trening' }).click({ force: true });
  await page.waitForTimeout(2000);
  const frameMeasurement = await frames(page, async () => {
    for (let swipeIndex = 0; swipeIndex < 6; swipeIndex++)
      await (swipeIndex % 2 ? swipeHorizontally(page, 60, 320) : swipeHorizontally(page, 320, 60));
  });
  await page.context().close();
  return frameMeasurement;
}

async function measureChat(benchmarkContext, cpuSlowdown) {
  const page = await openLiveRoom(benchmarkContext, cpuSlowdown);
  const frameMeasurement = await frames(page, () => simulateConversation(page));
  await page.context().close();
  return frameMeasurement;
}

export const frameBenchmarks = [
  ...createFrameBenchmarks('Scrolling 200 plans', measurePlanScrolling),
  ...createFrameBenchmarks('Swiping between parts of a training', measurePartSwiping),
  ...createFrameBenchmarks('Chat with 20 messages per second', measureChat),
];
