// npm run bench: how fast the app is, each number beside its goal. A report, not a test: nothing fails.
// `npm run bench -- Scrolling` measures only what has this word in its name.
import { mkdirSync } from 'node:fs';
import { MEASURES } from './bench/measures.mjs';
import { openPage } from './bench/page.mjs';
import { findChromium } from './chromium.mjs';
import { LOCAL, localBackend, writeSettings } from './settings.mjs';
import { BACKEND, freePort, inRoot, installPackages, startServer, step, stop } from './tools.mjs';

const SETTINGS_FILE = inRoot('dist-bench/settings.json');

installPackages();
const executablePath = await findChromium();
const [backendPort, appPort, barePort] = [await freePort(), await freePort(), await freePort()];
const app = { folder: inRoot('dist-bench/app'), url: `http://127.0.0.1:${appPort}` };
const bare = { folder: inRoot('dist-bench/bare'), url: `http://127.0.0.1:${barePort}` };
process.env.BACKEND_URL = localBackend(backendPort).BACKEND_URL;

mkdirSync(inRoot('dist-bench'), { recursive: true });
writeSettings({ ...LOCAL, APP_ENV: 'production', ...localBackend(backendPort) }, SETTINGS_FILE);
// As in a build for users, what only debuggers read lies beside the code of the phone, in its source map.
const expoExport = ['expo', 'export', '-p', 'web', '-p', 'android', '--source-maps', '--output-dir'];
const build = (name, { folder }, env, cwd) => step(name, [...expoExport, folder], { CI: '1', ...env }, cwd);
const built = [
  await build('Build of the app', app, { SETTINGS_FILE }),
  await build('Build of an empty page', bare, {}, inRoot('scripts/bench/bare')),
];
if (!built.every(Boolean)) stop('Without both builds there is nothing to measure.');

const serve = ({ folder, url }) =>
  startServer('The page', process.execPath, ['scripts/serve.mjs', folder, new URL(url).port], { sign: 'Serving' });
const backend = [...BACKEND, '--memory', '--port', String(backendPort)];
await Promise.all([
  startServer('The backend', process.execPath, backend, { sign: 'Backend ready' }),
  serve(app),
  serve(bare),
]);

const { chromium } = await import('@playwright/test');
const browser = await chromium.launch({ executablePath, args: ['--autoplay-policy=no-user-gesture-required'] });
const { her, answer } = await prepareAccount();

const columns = [64, 14, 14, 18];
const print = (...cells) => console.log(cells.map((cell, place) => cell.padEnd(columns[place])).join(''));
console.log();
print('', 'app', 'empty page', 'goal');
const [wanted = ''] = process.argv.slice(2);
for (const { name, unit, measure } of MEASURES.filter((one) => one.name.includes(wanted))) {
  const show = (value) => (value === undefined ? '' : `${value.toFixed(value < 10 ? 1 : 0)} ${unit}`);
  try {
    const { value, bare: empty, most, least } = await measure({ browser, app, bare, her, answer });
    const met = most === undefined ? value >= least : value <= most;
    print(name, show(value), show(empty), `${met ? '✓' : '✗'} ${least ? 'least' : 'most'} ${show(most ?? least)}`);
  } catch (error) {
    print(name, `not measured: ${error.message.split('\n')[0]}`);
  }
}
process.exit();

/** A user in the middle of two plans, with everything in the phone's cache, and how long the backend takes to answer. */
async function prepareAccount() {
  await import('./typescript.mjs'); // the next file is TypeScript
  const { Account, signedInStorage } = await import('../e2e/account.ts');
  const account = await Account.create();
  await account.hasHistory({ plan: 2, started: 1 }, { plan: 3, started: 2, done: [[301, 1]] });
  const page = await openPage(browser, { storageState: signedInStorage(account, app.url) });
  await page.goto(app.url);
  await page.getByText('Na dziś').waitFor();
  await page.waitForTimeout(3000); // the cache is written with a delay
  const storage = await page.context().storageState();
  const start = performance.now();
  await account.rpc('my_unseen_awards');
  return { her: storage, answer: performance.now() - start };
}
