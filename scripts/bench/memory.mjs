import { openPage } from './page.mjs';

/** Finds memory leaks. Measures how much the memory usage grows when many trainings are opened and closed. */
export const memoryBenchmark = {
  name: 'Memory growth after 50 trainings were opened and closed',
  unit: 'MB',
  async measure({ browser, app, userStorage }) {
    const page = await openPage(browser, { storageState: userStorage });
    const cdpSession = await page.context().newCDPSession(page);
    const getUsedMemoryMb = async () => {
      await cdpSession.send('HeapProfiler.collectGarbage');
      return (await cdpSession.send('Runtime.getHeapUsage')).usedSize / 1e6;
    };
    const playerPartsButton = page.getByRole('button', { name: 'Części', exact: true });
    const openAndCloseTraining = async () => {
      await page.getByRole('button', { name: 'Rozpocznij trening' }).first().click();
      await playerPartsButton.waitFor();
      await page.goBack();
      await playerPartsButton.waitFor({ state: 'detached' });
    };
    await page.goto(app.url);
    // The first trainings fill the caches, which is not a leak.
    for (let trainingIndex = 0; trainingIndex < 5; trainingIndex++) await openAndCloseTraining();
    const memoryBeforeMb = await getUsedMemoryMb();
    for (let trainingIndex = 0; trainingIndex < 50; trainingIndex++) await openAndCloseTraining();
    const memoryGrowthMb = (await getUsedMemoryMb()) - memoryBeforeMb;
    await page.context().close();
    return { value: memoryGrowthMb, max: 5 };
  },
};
