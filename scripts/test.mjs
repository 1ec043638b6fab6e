// npm test: runs every check. It works in a new checkout, and also while `npm start` is running.
import { randomBytes } from 'node:crypto';
import { mkdirSync, readdirSync } from 'node:fs';
import { findChromium } from './chromium.mjs';
import { printTotalsAndExit, runQuickChecks, runTests } from './runChecks.mjs';
import { getLocalBackendSettings, writeSettings } from './settings.mjs';
import { BACKEND_ARGS, findFreePort, installPackages, resolveFromRoot, startServer, step } from './tools.mjs';

const SETTINGS_FILE = resolveFromRoot('dist-test/settings.json');
const RESULTS_FILE = 'dist-test/flows.json';

installPackages();
const chromium = await findChromium();
const [backendPort, appPort] = [await findFreePort(), await findFreePort()];
const [quickResult, isBuilt] = await Promise.all([runQuickChecks(), buildApp()]);
const failed = { ok: false, passed: 0, failed: 0 };
const [browserResult, isCompiled] = isBuilt
  ? await Promise.all([runBrowserTests(), compileForAndroid()])
  : [failed, false];

printTotalsAndExit({
  ok: quickResult.ok && browserResult.ok && isCompiled,
  passed: quickResult.passed + browserResult.passed,
  failed: quickResult.failed + browserResult.failed,
  passedOnRetry: browserResult.passedOnRetry,
});

/** Builds the app for a separate backend, so that the tests do not change the data of `npm start`. */
function buildApp() {
  mkdirSync(resolveFromRoot('dist-test'), { recursive: true });
  // The crash reports are sent to the local backend, where a browser test reads them.
  const CRASH_REPORTS_DSN = `http://public@127.0.0.1:${backendPort}/1`;
  writeSettings({ ...getLocalBackendSettings(backendPort), CRASH_REPORTS_DSN }, SETTINGS_FILE);
  const command = ['expo', 'export', '-p', 'web', '-p', 'android', '--no-bytecode', '--output-dir', 'dist-test/app'];
  return step('Build for the browser and for Android', command, { SETTINGS_FILE, CI: '1' });
}

/**
 * Compiles the Android code with Hermes, the JavaScript engine on Android. The browser tests run the same code in Node,
 * so they do not notice syntax that Hermes does not support.
 */
function compileForAndroid() {
  const system = { darwin: 'osx-bin', linux: 'linux64-bin', win32: 'win64-bin' }[process.platform];
  const folder = 'dist-test/app/_expo/static/js/android';
  const [code] = readdirSync(resolveFromRoot(folder));
  const compiler = resolveFromRoot(`node_modules/hermes-compiler/hermesc/${system}/hermesc`);
  const options = ['-w', '-O0', '-emit-binary', '-out', 'dist-test/app.hbc'];
  return step('Hermes bytecode for Android', [compiler, ...options, `${folder}/${code}`]);
}

/** Returns the titles of the tests that failed at first and passed when they were repeated. */
function getFlakyTitles({ specs = [], suites = [] }) {
  const flakySpecs = specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky'));
  return [...flakySpecs.map(({ title }) => title), ...suites.flatMap(getFlakyTitles)];
}

async function runBrowserTests() {
  const backend = [...BACKEND_ARGS, '--memory', '--port', String(backendPort)];
  // With this secret, the tests can sign access tokens: for users, and for an administrator who may change all data.
  const env = { JWT_SECRET: randomBytes(32).toString('hex') };
  await startServer('The backend', process.execPath, backend, { readyText: 'Backend ready', env });
  const app = ['scripts/serve.mjs', 'dist-test/app', String(appPort)];
  await startServer('The app', process.execPath, app, { readyText: 'Serving' });
  return runTests('Browser tests', ['playwright', 'test', '--reporter=list,json'], {
    results: RESULTS_FILE,
    count: ({ stats, suites }) => ({
      passed: stats.expected + stats.flaky,
      failed: stats.unexpected,
      passedOnRetry: suites.flatMap(getFlakyTitles),
    }),
    env: {
      ...env,
      APP_URL: `http://127.0.0.1:${appPort}`,
      BACKEND_URL: getLocalBackendSettings(backendPort).BACKEND_URL,
      CHROMIUM: chromium,
      PLAYWRIGHT_JSON_OUTPUT_NAME: resolveFromRoot(RESULTS_FILE),
    },
  });
}
