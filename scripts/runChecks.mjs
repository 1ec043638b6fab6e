import { existsSync, readFileSync, rmSync } from 'node:fs';
import { writeSettings } from './settings.mjs';
import { resolveFromRoot, step } from './tools.mjs';

/**
 * Runs a test command. `results` is the JSON file that the command writes, and `count` reads the numbers of passed and
 * failed tests from its contents.
 */
export async function runTests(name, command, { results, count, env }) {
  const resultsPath = resolveFromRoot(results);
  // Deletes the results of the previous run. Otherwise, they would be counted if the command writes no results.
  rmSync(resultsPath, { force: true });
  const hasSucceeded = await step(name, command, env);
  const testTotals = existsSync(resultsPath)
    ? count(JSON.parse(readFileSync(resultsPath, 'utf8')))
    : { passed: 0, failed: 0 };
  return { ok: hasSucceeded, ...testTotals };
}

/** Runs the format, lint and type checks and the unit tests in parallel. */
export async function runQuickChecks() {
  // The type checks need this file, which is not in git.
  if (!existsSync(resolveFromRoot('src/platform/settings.json'))) writeSettings();
  const unitTestResultsFile = 'node_modules/.cache/unit-tests.json';
  const [isLintOk, browserTypesOk, androidTypesOk, unitTests] = await Promise.all([
    step('Format and lint', ['biome', 'check']),
    step('Types for the browser', ['tsc', '-p', 'tsconfig.json']),
    step('Types for Android', ['tsc', '-p', 'tsconfig.android.json']),
    runTests(
      'Unit tests',
      ['vitest', 'run', '--reporter=dot', '--reporter=json', `--outputFile.json=${unitTestResultsFile}`],
      {
        results: unitTestResultsFile,
        count: ({ numPassedTests, numFailedTests }) => ({ passed: numPassedTests, failed: numFailedTests }),
      },
    ),
  ]);
  return { ...unitTests, ok: isLintOk && browserTypesOk && androidTypesOk && unitTests.ok };
}

/**
 * Prints the totals on a separate line, and ends the command. If only a check without tests has failed, such as the
 * type check, it counts as one failed test.
 */
export function printTotalsAndExit({ ok, passed, failed, passedOnRetry = [] }) {
  if (passedOnRetry.length > 0) console.log(`\nPassed only on the second attempt: ${passedOnRetry.join('; ')}`);
  console.log(`\n${passed} passed, ${ok ? failed : Math.max(failed, 1)} failed`);
  process.exit(ok ? 0 : 1);
}
