import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run, stop } from './tools.mjs';

const COMMAND_NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];

/**
 * Starts the program to find out whether it is really a browser. On some systems, a program with such a name only
 * prints how to install Chromium.
 */
const canStart = (path) =>
  spawnSync(path, ['--headless', '--no-sandbox', '--disable-gpu', '--dump-dom', 'about:blank'], {
    stdio: 'ignore',
    timeout: 30_000,
  }).status === 0;

const findInstalledChromium = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => COMMAND_NAMES.map((name) => join(folder, name)))
    .find(canStart);

/**
 * Returns the path of a Chromium browser: the one in the environment variable `CHROMIUM`, an installed one, or the one
 * that Playwright has downloaded. If there is none, Chromium is installed.
 */
export async function findChromium() {
  const customPath = process.env.CHROMIUM;
  if (customPath) return canStart(customPath) ? customPath : stop(`CHROMIUM is "${customPath}", which does not start.`);

  const { chromium } = await import('@playwright/test');
  const installedPath = findInstalledChromium() ?? [chromium.executablePath()].find(canStart);
  if (installedPath) return installedPath;

  console.log('Installing Chromium...');
  const isRoot = process.getuid?.() === 0;
  // With root permissions, Playwright can also install the system libraries that Chromium needs.
  const { output } = await run('playwright', ['install', ...(isRoot ? ['--with-deps'] : []), 'chromium']);
  if (canStart(chromium.executablePath())) return chromium.executablePath();
  if (isRoot) {
    await run('apt-get', ['update']);
    await run('apt-get', ['install', '-y', 'chromium']);
  }
  const advice = existsSync(chromium.executablePath())
    ? 'Chromium does not start. Install the system libraries that it needs: `npx playwright install-deps chromium`.'
    : `${output.trim()}\nChromium could not be installed. Install it yourself, or set CHROMIUM to the path of your browser.`;
  return findInstalledChromium() ?? stop(`${advice} Then run this command again.`);
}
