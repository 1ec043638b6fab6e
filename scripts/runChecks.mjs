import { existsSync, readFileSync, rmSync } from 'node:fs';
import { writeSettings } from './settings.mjs';
import { resolveFromRoot, step } from './tools.mjs';

/**
 * Runs a test command. `results` is the JSON file that the command writes, and `count` reads the numbers of passed and
 * failed tests from its contents.
 */
export async function runTests(name, command, { results, count, env }) {
  const file = resolveFromRoot(results);
  // If the command writes no results, those of an earlier run must not be counted.
  rmSync(file, { force: true });
  const ok = await step(name, command, env);
  const totals = existsSync(file) ? count(JSON.parse(readFileSync(file, 'utf8'))) : { passed: 0, failed: 0 };
  return { ok, ...totals };
}

/** Runs the format, lint and type checks and the unit tests in parallel. */
export async function runQuickChecks() {
  // The type checks need this file, which is not in git.
  if (!existsSync(resolveFromRoot('src/platform/settings.json'))) writeSettings();
  const results = 'node_modules/.cache/unit-tests.json';
  const [isLintOk, browserTypesOk, androidTypesOk, unitTests] = await Promise.all([
    step('Format and lint', ['biome', 'check']),
    step('Types for the browser', ['tsc', '-p', 'tsconfig.json']),
    step('Types for Android', ['tsc', '-p', 'tsconfig.android.json']),
    runTests('Unit tests', ['vitest', 'run', '--reporter=dot', '--reporter=json', `--outputFile.json=${results}`], {
      results,
      count: ({ numPassedTests, numFailedTests }) => ({ passed: numPassedTests, failed: numFailedTests }),
    }),
  ]);
  return { ...unitTests, ok: isLintOk && browserTypesOk && androidTypesOk && unitTests.ok };
}

/**
 * Ends a test command. Prints the totals on a line of their own. If only a check without tests has failed, such as the
 * type check, the totals contain one failure.
 */
export function printTotalsAndExit({ ok, passed, failed, passedOnRetry = [] }) {
  if (passedOnRetry.length > 0) console.log(`\nPassed only on the second attempt: ${passedOnRetry.join('; ')}`);
  console.log(`\n${passed} passed, ${ok ? failed : Math.max(failed, 1)} failed`);
  process.exit(ok ? 0 : 1);
}
