import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run, stop } from './tools.mjs';

const CHROMIUM_COMMAND_NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];

/**
 * Starts the program to check that it is really a browser. On some systems, a program called `chromium` only prints how
 * to install Chromium.
 */
const canStartBrowser = (browserPath) =>
  spawnSync(browserPath, ['--headless', '--no-sandbox', '--disable-gpu', '--dump-dom', 'about:blank'], {
    stdio: 'ignore',
    timeout: 30_000,
  }).status === 0;

const findInstalledChromium = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => CHROMIUM_COMMAND_NAMES.map((name) => join(folder, name)))
    .find(canStartBrowser);

/**
 * Returns the path of a Chromium browser: the one in the environment variable `CHROMIUM`, an installed one, or the one
 * that Playwright has downloaded. If there is none, this function installs Chromium.
 */
export async function findChromium() {
  const customPath = process.env.CHROMIUM;
  if (customPath) {
    if (!canStartBrowser(customPath)) stop(`CHROMIUM is "${customPath}", which does not start.`);
    return customPath;
  }
  const installedPath = findInstalledChromium();
  if (installedPath) return installedPath;

  const { chromium } = await import('@playwright/test');
  const downloadedPath = chromium.executablePath();
  return canStartBrowser(downloadedPath) ? downloadedPath : installChromium(downloadedPath);
}

/** Installs Chromium and returns its path. Playwright downloads it to `downloadPath`. */
async function installChromium(downloadPath) {
  console.log('Installing Chromium...');
  const isRoot = process.getuid?.() === 0;
  // With root permissions, Playwright can also install the system libraries that Chromium needs.
  const installOptions = isRoot ? ['--with-deps'] : [];
  const { output: installOutput } = await run('playwright', ['install', ...installOptions, 'chromium']);
  if (canStartBrowser(downloadPath)) return downloadPath;

  if (isRoot) {
    await run('apt-get', ['update']);
    await run('apt-get', ['install', '-y', 'chromium']);
  }
  const installedPath = findInstalledChromium();
  if (installedPath) return installedPath;

  const installAdvice = existsSync(downloadPath)
    ? 'Chromium does not start. Install the system libraries that it needs: `npx playwright install-deps chromium`.'
    : `${installOutput.trim()}\nChromium could not be installed. Install it yourself, or set CHROMIUM to the path of your browser.`;
  return stop(`${installAdvice} Then run this command again.`);
}
