// npm run bench: measures how fast the app is, and compares each result with its target. The command does not fail when
// a target is missed. `npm run bench -- Scrolling` runs only the benchmarks with this word in their names.
import { mkdirSync } from 'node:fs';
import { BENCHMARKS } from './bench/benchmarks.mjs';
import { openPage } from './bench/page.mjs';
import { findChromium } from './chromium.mjs';
import { DEFAULT_SETTINGS, getLocalBackendSettings, writeSettings } from './settings.mjs';
import { BACKEND_ARGS, findFreePort, installPackages, resolveFromRoot, startServer, step, stop } from './tools.mjs';

const SETTINGS_FILE = resolveFromRoot('dist-bench/settings.json');
const COLUMN_WIDTHS = [64, 14, 14, 18];

installPackages();
const executablePath = await findChromium();
const [backendPort, appPort, emptyAppPort] = [await findFreePort(), await findFreePort(), await findFreePort()];
const app = { folder: resolveFromRoot('dist-bench/app'), url: `http://127.0.0.1:${appPort}` };
/** A minimal app that uses the same libraries and only shows one word. The results of both apps are compared. */
const emptyApp = { folder: resolveFromRoot('dist-bench/bare'), url: `http://127.0.0.1:${emptyAppPort}` };
process.env.BACKEND_URL = getLocalBackendSettings(backendPort).BACKEND_URL;

await buildApps();
await startServers();
const { chromium } = await import('@playwright/test');
const browser = await chromium.launch({ executablePath, args: ['--autoplay-policy=no-user-gesture-required'] });
const { userStorage, answer } = await prepareAccount();

console.log();
printTableRow('', 'app', 'empty app', 'target');
const [nameFilter = ''] = process.argv.slice(2);
for (const benchmark of BENCHMARKS.filter(({ name }) => name.includes(nameFilter))) await runBenchmark(benchmark);
process.exit();

async function buildApps() {
  mkdirSync(resolveFromRoot('dist-bench'), { recursive: true });
  writeSettings({ ...DEFAULT_SETTINGS, APP_ENV: 'production', ...getLocalBackendSettings(backendPort) }, SETTINGS_FILE);
  // As in production builds, the debug information for Android is in the source map and not in the bundle.
  const expoExportCommand = ['expo', 'export', '-p', 'web', '-p', 'android', '--source-maps', '--output-dir'];
  const buildApp = (name, { folder }, env, cwd) => step(name, [...expoExportCommand, folder], { CI: '1', ...env }, cwd);
  const buildResults = [
    await buildApp('Build of the app', app, { SETTINGS_FILE }),
    await buildApp('Build of the empty app', emptyApp, {}, resolveFromRoot('scripts/bench/bare')),
  ];
  if (!buildResults.every(Boolean)) stop('The benchmarks need both builds, but a build has failed.');
}

async function startServers() {
  const startWebServer = ({ folder, url }) =>
    startServer('The web server', process.execPath, ['scripts/serve.mjs', folder, new URL(url).port], {
      readyText: 'Serving',
    });
  const backendCommand = [...BACKEND_ARGS, '--memory', '--port', String(backendPort)];
  await Promise.all([
    startServer('The backend', process.execPath, backendCommand, { readyText: 'Backend ready' }),
    startWebServer(app),
    startWebServer(emptyApp),
  ]);
}

/**
 * Creates a user with two active plans. Returns the storage of a browser in which this user has already opened the app
 * (`userStorage`), and the response time of the backend in ms (`answer`).
 */
async function prepareAccount() {
  await import('./typescript.mjs'); // Lets Node import the TypeScript file below.
  const { Account, createSignedInStorageState } = await import('../e2e/account.ts');
  const account = await Account.create();
  await account.setPlanHistory({ plan: 2, started: 1 }, { plan: 3, started: 2, done: [[301, 1]] });
  const page = await openPage(browser, { storageState: createSignedInStorageState(account, app.url) });
  await page.goto(app.url);
  await page.getByText('Na dziś').waitFor();
  await page.waitForTimeout(3000); // The app saves its cache with a delay.
  const userStorage = await page.context().storageState();
  const requestStartedAt = performance.now();
  await account.rpc('my_unseen_awards');
  return { userStorage, answer: performance.now() - requestStartedAt };
}

function printTableRow(...cells) {
  console.log(cells.map((cell, index) => cell.padEnd(COLUMN_WIDTHS[index])).join(''));
}

/** Runs a benchmark and prints its result as a row of the table. */
async function runBenchmark({ name, unit, measure }) {
  const formatMeasurement = (value) => (value === undefined ? '' : `${value.toFixed(value < 10 ? 1 : 0)} ${unit}`);
  try {
    const { value, emptyAppValue, max, min } = await measure({ browser, app, emptyApp, userStorage, answer });
    const isTargetMet = max === undefined ? value >= min : value <= max;
    const targetText = max === undefined ? `at least ${formatMeasurement(min)}` : `at most ${formatMeasurement(max)}`;
    printTableRow(
      name,
      formatMeasurement(value),
      formatMeasurement(emptyAppValue),
      `${isTargetMet ? '✓' : '✗'} ${targetText}`,
    );
  } catch (error) {
    printTableRow(name, `not measured: ${error.message.split('\n')[0]}`);
  }
}
