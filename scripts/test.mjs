// npm test: runs every check. It works in a new checkout, and also while `npm start` is running.
import { randomBytes } from 'node:crypto';
import { mkdirSync, readdirSync } from 'node:fs';
import { findChromium } from './chromium.mjs';
import { printTotalsAndExit, runQuickChecks, runTests } from './runChecks.mjs';
import { getLocalBackendSettings, writeSettings } from './settings.mjs';
import { BACKEND_ARGS, findFreePort, installPackages, resolveFromRoot, startServer, step } from './tools.mjs';

const SETTINGS_FILE = resolveFromRoot('dist-test/settings.json');
const BROWSER_TEST_RESULTS_FILE = 'dist-test/flows.json';

installPackages();
const chromiumPath = await findChromium();
const [backendPort, appPort] = [await findFreePort(), await findFreePort()];
const [quickCheckResult, isBuilt] = await Promise.all([runQuickChecks(), buildApp()]);
const failedTestResult = { ok: false, passed: 0, failed: 0 };
const [browserTestResult, isCompiled] = isBuilt
  ? await Promise.all([runBrowserTests(), compileForAndroid()])
  : [failedTestResult, false];

printTotalsAndExit({
  ok: quickCheckResult.ok && browserTestResult.ok && isCompiled,
  passed: quickCheckResult.passed + browserTestResult.passed,
  failed: quickCheckResult.failed + browserTestResult.failed,
  passedOnRetry: browserTestResult.passedOnRetry,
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
 * where syntax that Hermes does not support would cause no error.
 */
function compileForAndroid() {
  const compilerFolder = { darwin: 'osx-bin', linux: 'linux64-bin', win32: 'win64-bin' }[process.platform];
  const androidCodeFolder = 'dist-test/app/_expo/static/js/android';
  const [bundleFileName] = readdirSync(resolveFromRoot(androidCodeFolder));
  const hermesCompiler = resolveFromRoot(`node_modules/hermes-compiler/hermesc/${compilerFolder}/hermesc`);
  const compilerOptions = ['-w', '-O0', '-emit-binary', '-out', 'dist-test/app.hbc'];
  return step('Hermes bytecode for Android', [
    hermesCompiler,
    ...compilerOptions,
    `${androidCodeFolder}/${bundleFileName}`,
  ]);
}

/** Returns the titles of the tests that passed only on the second attempt. */
function getFlakyTitles({ specs = [], suites = [] }) {
  const flakySpecs = specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky'));
  return [...flakySpecs.map(({ title }) => title), ...suites.flatMap(getFlakyTitles)];
}

async function runBrowserTests() {
  const backendCommand = [...BACKEND_ARGS, '--memory', '--port', String(backendPort)];
  // With this secret, the tests can sign access tokens for users, and a service key that can change all data.
  const secretEnv = { JWT_SECRET: randomBytes(32).toString('hex') };
  await startServer('The backend', process.execPath, backendCommand, { readyText: 'Backend ready', env: secretEnv });
  const webServerCommand = ['scripts/serve.mjs', 'dist-test/app', String(appPort)];
  await startServer('The app', process.execPath, webServerCommand, { readyText: 'Serving' });
  return runTests('Browser tests', ['playwright', 'test', '--reporter=list,json'], {
    results: BROWSER_TEST_RESULTS_FILE,
    count: ({ stats, suites }) => ({
      passed: stats.expected + stats.flaky,
      failed: stats.unexpected,
      passedOnRetry: suites.flatMap(getFlakyTitles),
    }),
    env: {
      ...secretEnv,
      APP_URL: `http://127.0.0.1:${appPort}`,
      BACKEND_URL: getLocalBackendSettings(backendPort).BACKEND_URL,
      CHROMIUM: chromiumPath,
      PLAYWRIGHT_JSON_OUTPUT_NAME: resolveFromRoot(BROWSER_TEST_RESULTS_FILE),
    },
  });
}
