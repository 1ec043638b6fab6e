import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run, stop } from './tools.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];

/** A name alone says little: some systems carry a stub that only advises an installation. */
const works = (path) =>
  spawnSync(path, ['--headless', '--no-sandbox', '--disable-gpu', '--dump-dom', 'about:blank'], {
    stdio: 'ignore',
    timeout: 30_000,
  }).status === 0;

const findInstalled = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => NAMES.map((name) => join(folder, name)))
    .find(works);

/** The path of a Chromium: one that is here, else the test tool's own, else the system's package. */
export async function findChromium() {
  const named = process.env.CHROMIUM;
  if (named) return works(named) ? named : stop(`CHROMIUM names "${named}", which does not start.`);

  const { chromium } = await import('@playwright/test');
  const found = findInstalled() ?? [chromium.executablePath()].find(works);
  if (found) return found;

  console.log('Installing Chromium...');
  const isRoot = process.getuid?.() === 0;
  // as root it also brings the libraries that a bare system lacks
  const { output } = await run('playwright', ['install', ...(isRoot ? ['--with-deps'] : []), 'chromium']);
  if (works(chromium.executablePath())) return chromium.executablePath();
  if (isRoot) {
    await run('apt-get', ['update']);
    await run('apt-get', ['install', '-y', 'chromium']);
  }
  const advice = existsSync(chromium.executablePath())
    ? 'Chromium does not start. `npx playwright install-deps chromium` brings what it needs.'
    : `${output.trim()}\nNo Chromium could be installed. Install one, or set CHROMIUM to the path of yours.`;
  return findInstalled() ?? stop(`${advice} Then run \`npm test\` again.`);
}
