// Lets Node run TypeScript files without a build: node --import ./scripts/typescript.mjs server/main.ts
import { readFile } from 'node:fs/promises';
import { register } from 'node:module';
import { fileURLToPath } from 'node:url';
import { isMainThread } from 'node:worker_threads';

// Node calls the `load` hook in a separate thread. That thread also loads this file, but must not register the hook.
if (isMainThread) register(import.meta.url);

export async function load(url, context, loadWithNode) {
  if (!url.endsWith('.ts')) return loadWithNode(url, context);
  const { transformWithOxc } = await import('vite');
  const filePath = fileURLToPath(url);
  const { code: javaScriptCode } = await transformWithOxc(await readFile(filePath, 'utf8'), filePath);
  return { format: 'module', source: javaScriptCode, shortCircuit: true };
}
