// Functions that the commands in this folder share. This file must only import Node's built-in modules, because the
// packages might not be installed yet.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const REPOSITORY_ROOT = dirname(dirname(fileURLToPath(import.meta.url)));
export const resolveFromRoot = (relativePath) => join(REPOSITORY_ROOT, relativePath);
/** Command-line arguments for Node that start the local backend. */
export const BACKEND_ARGS = ['--import', './scripts/typescript.mjs', 'server/main.ts'];

/** Prints an error message and ends the command. */
export function stop(message) {
  console.error(message);
  process.exit(1);
}

const MIN_NODE_VERSION = '20.19.4';

/** Ends the command if this version of Node cannot run the app. */
function checkNodeVersion() {
  const nodeVersion = process.versions.node;
  const isTooOld = nodeVersion.localeCompare(MIN_NODE_VERSION, undefined, { numeric: true }) < 0;
  // `app.config.js` loads an ES module with `require`. Node 21 and the first versions of Node 22 do not support that.
  if (isTooOld || !process.features.require_module)
    stop(`Node.js ${MIN_NODE_VERSION} or a later 20.x, or 22.13 or newer is required. You use ${nodeVersion}.`);
}

function arePackagesUpToDate() {
  const installedLockFile = resolveFromRoot('node_modules/.package-lock.json');
  const lockFile = resolveFromRoot('package-lock.json');
  return existsSync(installedLockFile) && statSync(installedLockFile).mtimeMs >= statSync(lockFile).mtimeMs;
}

/** Installs the packages if they are missing or older than `package-lock.json`. */
export function installPackages() {
  checkNodeVersion();
  if (arePackagesUpToDate()) return;
  console.log('Installing packages...');
  const installCommand = 'npm ci --no-audit --no-fund --loglevel=error';
  // Windows can only start npm through a shell.
  const { status } = spawnSync(installCommand, {
    cwd: REPOSITORY_ROOT,
    shell: true,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  if (status !== 0) stop('The packages could not be installed. See the error message of npm above.');
}

/**
 * The scripts of the command-line tools that are installed as packages. Node runs these scripts directly, because
 * Windows cannot start the files that npm writes to `node_modules/.bin`.
 */
const SCRIPT_BY_PROGRAM_NAME = {
  biome: '@biomejs/biome/bin/biome',
  expo: 'expo/bin/cli',
  playwright: '@playwright/test/cli.js',
  tsc: 'typescript/bin/tsc',
  vitest: 'vitest/vitest.mjs',
};

function spawnProgram(command, args, env, cwd = REPOSITORY_ROOT) {
  const programScript = SCRIPT_BY_PROGRAM_NAME[command];
  const [program, ...firstArgs] = programScript
    ? [process.execPath, resolveFromRoot(`node_modules/${programScript}`)]
    : [command];
  return spawn(program, [...firstArgs, ...args], {
    cwd,
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
}

/** Runs a program and waits until it ends. Returns its exit code and everything that it has printed. */
export function run(command, args, env, cwd) {
  return new Promise((resolve) => {
    const childProcess = spawnProgram(command, args, env, cwd);
    let output = '';
    const appendOutput = (text) => {
      output += text;
    };
    childProcess.stdout.setEncoding('utf8').on('data', appendOutput);
    childProcess.stderr.setEncoding('utf8').on('data', appendOutput);
    childProcess.on('error', (error) => resolve({ code: 1, output: error.message }));
    childProcess.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

/**
 * Runs a program as one step of a command, and prints whether it succeeded and how long it took. If the program failed,
 * its output is printed, too. Returns true if the program succeeded.
 */
export async function step(stepName, [command, ...args], env, cwd) {
  const startedAt = Date.now();
  const { code, output } = await run(command, args, env, cwd);
  const durationText = `${((Date.now() - startedAt) / 1000).toFixed(1)} s`;
  if (code !== 0) console.log(`\n${output.trim()}\n`);
  console.log(`${code === 0 ? '✓' : '✗'} ${stepName} (${durationText})`);
  return code === 0;
}

/** Returns the number of a port that no program is using. */
export function findFreePort() {
  return new Promise((resolve, reject) => {
    const probeServer = createServer()
      .once('error', reject)
      .listen(0, '127.0.0.1', () => {
        const { port } = probeServer.address();
        probeServer.close(() => resolve(port));
      });
  });
}

/** Returns the error code if a server cannot use this port, such as `EADDRINUSE`. Returns undefined if it can. */
export function getPortError(port) {
  return new Promise((resolve) => {
    const probeServer = createServer()
      .once('error', ({ code }) => resolve(code))
      .listen(port, () => probeServer.close(() => resolve()));
  });
}

const runningServers = new Set();
process.once('exit', () => {
  for (const server of runningServers) server.kill();
});
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit(1));

/**
 * Starts a program that keeps running until this command ends. The promise resolves when the program has printed
 * `readyText`. If the program ends earlier than this command, the command fails.
 */
export function startServer(serverName, command, args, { readyText, env, onLine }) {
  return new Promise((resolve) => {
    const serverProcess = spawnProgram(command, args, env);
    runningServers.add(serverProcess);
    /** What the program has printed during its start. Null when the program is ready. */
    let startupOutput = '';
    const handleOutput = (text) => {
      for (const line of text.trimEnd().split('\n')) onLine?.(line);
      if (startupOutput === null) return;
      startupOutput += text;
      if (!startupOutput.includes(readyText)) return;
      startupOutput = null;
      resolve();
    };
    serverProcess.stdout.setEncoding('utf8').on('data', handleOutput);
    serverProcess.stderr.setEncoding('utf8').on('data', handleOutput);
    serverProcess.on('error', (error) => stop(`${serverName} could not be started: ${error.message}`));
    serverProcess.on('close', () => stop(`${serverName} has stopped. ${startupOutput?.trim() ?? ''}`.trim()));
  });
}
