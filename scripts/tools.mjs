// What the commands share. Only Node's own modules: the packages may not be installed yet.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(fileURLToPath(import.meta.url)));
export const inRoot = (path) => join(root, path);
/** Runs the server's TypeScript. */
export const BACKEND = ['--import', './scripts/typescript.mjs', 'server/main.ts'];

/** Ends the command with one sentence. */
export function stop(sentence) {
  console.error(sentence);
  process.exit(1);
}

const OLDEST_NODE = [20, 19, 4];

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  const node = process.versions.node.split('.').map(Number);
  const differing = node.findIndex((part, place) => part !== OLDEST_NODE[place]);
  const isOld = differing >= 0 && node[differing] < OLDEST_NODE[differing];
  // Node 21 and the first of 22 cannot `require` an ES module, as `app.config.js` does.
  if (isOld || !process.features.require_module) {
    stop(`Node ${OLDEST_NODE.join('.')}, 22.13 or newer is needed; this is ${process.versions.node}.`);
  }
  const installed = inRoot('node_modules/.package-lock.json');
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(inRoot('package-lock.json')).mtimeMs) return;
  console.log('Installing packages...');
  const install = 'npm ci --no-audit --no-fund --loglevel=error';
  // Windows starts npm only through a shell.
  const { status } = spawnSync(install, { cwd: root, shell: true, stdio: ['ignore', 'inherit', 'inherit'] });
  if (status !== 0) stop('The packages could not be installed; npm says why above.');
}

/** The programs of the packages. Node runs their files, since Windows cannot start what npm puts into `.bin`. */
const PROGRAMS = {
  biome: '@biomejs/biome/bin/biome',
  expo: 'expo/bin/cli',
  playwright: '@playwright/test/cli.js',
  tsc: 'typescript/bin/tsc',
  vitest: 'vitest/vitest.mjs',
};

function launch(command, args, env, cwd = root) {
  const file = PROGRAMS[command];
  const [program, ...first] = file ? [process.execPath, inRoot(`node_modules/${file}`)] : [command];
  return spawn(program, [...first, ...args], {
    cwd,
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
}

/** Runs a program to its end and gives its exit code and what it printed. */
export function run(command, args, env, cwd) {
  return new Promise((resolve) => {
    const child = launch(command, args, env, cwd);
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

/** Runs one step, prints its outcome in a line, and what it said when it failed. */
export async function step(name, [command, ...args], env, cwd) {
  const start = Date.now();
  const { code, output } = await run(command, args, env, cwd);
  const time = `${((Date.now() - start) / 1000).toFixed(1)} s`;
  if (code !== 0) console.log(`\n${output.trim()}\n`);
  console.log(`${code === 0 ? '✓' : '✗'} ${name} (${time})`);
  return code === 0;
}

/** A port that nobody uses. */
export function freePort() {
  return new Promise((resolve, reject) => {
    const probe = createServer()
      .once('error', reject)
      .listen(0, '127.0.0.1', () => {
        const { port } = probe.address();
        probe.close(() => resolve(port));
      });
  });
}

/** The code of what keeps this port from being used, if anything does. */
export function portProblem(port) {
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

/** Starts a program that goes on, and resolves once it has printed `sign`. It ends with this command. */
export function startServer(name, command, args, { sign, env, onLine }) {
  return new Promise((resolve) => {
    const server = launch(command, args, env);
    servers.add(server);
    let early = '';
    const read = (text) => {
      for (const line of text.trimEnd().split('\n')) onLine?.(line);
      if (early === null) return;
      early += text;
      if (!early.includes(sign)) return;
      early = null;
      resolve();
    };
    server.stdout.setEncoding('utf8').on('data', read);
    server.stderr.setEncoding('utf8').on('data', read);
    server.on('error', (error) => stop(`${name} could not be started: ${error.message}`));
    server.on('close', () => stop(`${name} has stopped. ${early?.trim() ?? ''}`.trim()));
  });
}
