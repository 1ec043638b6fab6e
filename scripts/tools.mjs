// Functions that the commands in this folder share. This file must only import modules of Node itself, because the
// packages may not be installed yet.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(fileURLToPath(import.meta.url)));
export const resolveFromRoot = (path) => join(root, path);
/** The arguments with which Node runs the local backend. */
export const BACKEND_ARGS = ['--import', './scripts/typescript.mjs', 'server/main.ts'];

/** Prints an error message and ends the command. */
export function stop(message) {
  console.error(message);
  process.exit(1);
}

const MIN_NODE_VERSION = [20, 19, 4];

/** Installs the packages if they are missing or older than `package-lock.json`. */
export function installPackages() {
  const nodeVersion = process.versions.node.split('.').map(Number);
  const differentIndex = nodeVersion.findIndex((part, index) => part !== MIN_NODE_VERSION[index]);
  const isTooOld = differentIndex >= 0 && nodeVersion[differentIndex] < MIN_NODE_VERSION[differentIndex];
  // `app.config.js` loads an ES module with `require`. Node 21 and the first versions of Node 22 do not support that.
  if (isTooOld || !process.features.require_module) {
    stop(
      `Node.js ${MIN_NODE_VERSION.join('.')} or a later 20.x, or 22.13 or newer is required. You use ${process.versions.node}.`,
    );
  }
  const installedLockFile = resolveFromRoot('node_modules/.package-lock.json');
  if (
    existsSync(installedLockFile) &&
    statSync(installedLockFile).mtimeMs >= statSync(resolveFromRoot('package-lock.json')).mtimeMs
  )
    return;
  console.log('Installing packages...');
  const install = 'npm ci --no-audit --no-fund --loglevel=error';
  // Windows can only start npm through a shell.
  const { status } = spawnSync(install, { cwd: root, shell: true, stdio: ['ignore', 'inherit', 'inherit'] });
  if (status !== 0) stop('The packages could not be installed. See the error message of npm above.');
}

/**
 * The files of programs that are installed as packages. Node runs these files directly, because Windows cannot start
 * the files that npm writes to `node_modules/.bin`.
 */
const PROGRAM_FILES = {
  biome: '@biomejs/biome/bin/biome',
  expo: 'expo/bin/cli',
  playwright: '@playwright/test/cli.js',
  tsc: 'typescript/bin/tsc',
  vitest: 'vitest/vitest.mjs',
};

function spawnProgram(command, args, env, cwd = root) {
  const file = PROGRAM_FILES[command];
  const [program, ...firstArgs] = file ? [process.execPath, resolveFromRoot(`node_modules/${file}`)] : [command];
  return spawn(program, [...firstArgs, ...args], {
    cwd,
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
}

/** Runs a program and waits until it ends. Returns its exit code and everything that it has printed. */
export function run(command, args, env, cwd) {
  return new Promise((resolve) => {
    const child = spawnProgram(command, args, env, cwd);
    let output = '';
    const collect = (text) => {
      output += text;
    };
    child.stdout.setEncoding('utf8').on('data', collect);
    child.stderr.setEncoding('utf8').on('data', collect);
    child.on('error', (error) => resolve({ code: 1, output: error.message }));
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

/**
 * Runs a program as one step of a command, and prints whether it succeeded and how long it took. If it failed, its own
 * output is printed, too. Returns true when it succeeded.
 */
export async function step(name, [command, ...args], env, cwd) {
  const start = Date.now();
  const { code, output } = await run(command, args, env, cwd);
  const duration = `${((Date.now() - start) / 1000).toFixed(1)} s`;
  if (code !== 0) console.log(`\n${output.trim()}\n`);
  console.log(`${code === 0 ? '✓' : '✗'} ${name} (${duration})`);
  return code === 0;
}

/** Returns a port that no program uses. */
export function findFreePort() {
  return new Promise((resolve, reject) => {
    const probe = createServer()
      .once('error', reject)
      .listen(0, '127.0.0.1', () => {
        const { port } = probe.address();
        probe.close(() => resolve(port));
      });
  });
}

/** Returns the error code if a server cannot use this port, such as `EADDRINUSE`. Returns undefined if it can. */
export function getPortError(port) {
  return new Promise((resolve) => {
    const probe = createServer()
      .once('error', ({ code }) => resolve(code))
      .listen(port, () => probe.close(() => resolve()));
  });
}

const servers = new Set();
process.once('exit', () => {
  for (const server of servers) server.kill();
});
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit(1));

/**
 * Starts a program that keeps running until this command ends. The promise resolves when the program has printed
 * `readyText`. If the program ends earlier than this command, the command fails.
 */
export function startServer(name, command, args, { readyText, env, onLine }) {
  return new Promise((resolve) => {
    const server = spawnProgram(command, args, env);
    servers.add(server);
    /** Null when the program is ready. */
    let startupOutput = '';
    const handleOutput = (text) => {
      for (const line of text.trimEnd().split('\n')) onLine?.(line);
      if (startupOutput === null) return;
      startupOutput += text;
      if (!startupOutput.includes(readyText)) return;
      startupOutput = null;
      resolve();
    };
    server.stdout.setEncoding('utf8').on('data', handleOutput);
    server.stderr.setEncoding('utf8').on('data', handleOutput);
    server.on('error', (error) => stop(`${name} could not be started: ${error.message}`));
    server.on('close', () => stop(`${name} has stopped. ${startupOutput?.trim() ?? ''}`.trim()));
  });
}
