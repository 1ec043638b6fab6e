// npm test: everything, from a clean checkout on, and beside a running app.
import { randomBytes } from 'node:crypto';
import { mkdirSync, readdirSync } from 'node:fs';
import { finish, quickChecks, runTests } from './checks.mjs';
import { findChromium } from './chromium.mjs';
import { localBackend, writeSettings } from './settings.mjs';
import { BACKEND, freePort, inRoot, installPackages, startServer, step } from './tools.mjs';

const SETTINGS_FILE = inRoot('dist-test/settings.json');
const RESULTS = 'dist-test/flows.json';

installPackages();
const chromium = await findChromium();
const [backendPort, appPort] = [await freePort(), await freePort()];
const [quick, built] = await Promise.all([quickChecks(), buildApp()]);
const failed = { ok: false, passed: 0, failed: 0 };
const [flows, compiled] = built ? await Promise.all([runFlows(), compileForPhone()]) : [failed, false];

finish({
  ok: quick.ok && flows.ok && compiled,
  passed: quick.passed + flows.passed,
  failed: quick.failed + flows.failed,
  second: flows.second,
});

/** With the addresses of its own backend, so that a running app is left alone. */
function buildApp() {
  mkdirSync(inRoot('dist-test'), { recursive: true });
  // Crash reports go where a flow can read them.
  const CRASH_REPORTS_DSN = `http://public@127.0.0.1:${backendPort}/1`;
  writeSettings({ ...localBackend(backendPort), CRASH_REPORTS_DSN }, SETTINGS_FILE);
  const command = ['expo', 'export', '-p', 'web', '-p', 'android', '--no-bytecode', '--output-dir', 'dist-test/app'];
  return step('Build for the browser and for Android', command, { SETTINGS_FILE, CI: '1' });
}

/** The flows run the phone's code with Node, which understands more than the engine of a phone. */
function compileForPhone() {
  const system = { darwin: 'osx-bin', linux: 'linux64-bin', win32: 'win64-bin' }[process.platform];
  const folder = 'dist-test/app/_expo/static/js/android';
  const [code] = readdirSync(inRoot(folder));
  const compiler = inRoot(`node_modules/hermes-compiler/hermesc/${system}/hermesc`);
  const options = ['-w', '-O0', '-emit-binary', '-out', 'dist-test/app.hbc'];
  return step('Code for the phone', [compiler, ...options, `${folder}/${code}`]);
}

/** The flows of a file or group that passed only at their second try. */
function flakyTitles({ specs = [], suites = [] }) {
  const flaky = specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky'));
  return [...flaky.map(({ title }) => title), ...suites.flatMap(flakyTitles)];
}

async function runFlows() {
  const backend = [...BACKEND, '--memory', '--port', String(backendPort)];
  // The flows need it too: they put a live at the very minute they want.
  const env = { JWT_SECRET: randomBytes(32).toString('hex') };
  await startServer('The backend', process.execPath, backend, { sign: 'Backend ready', env });
  const app = ['scripts/serve.mjs', 'dist-test/app', String(appPort)];
  await startServer('The app', process.execPath, app, { sign: 'Serving' });
  return runTests('Browser flows', ['playwright', 'test', '--reporter=list,json'], {
    results: RESULTS,
    count: ({ stats, suites }) => ({
      passed: stats.expected + stats.flaky,
      failed: stats.unexpected,
      second: suites.flatMap(flakyTitles),
    }),
    env: {
      ...env,
      APP_URL: `http://127.0.0.1:${appPort}`,
      BACKEND_URL: localBackend(backendPort).BACKEND_URL,
      CHROMIUM: chromium,
      PLAYWRIGHT_JSON_OUTPUT_NAME: inRoot(RESULTS),
    },
  });
}
