import { fork } from 'node:child_process';
import { once } from 'node:events';
import { expect } from '@playwright/test';
import type { Commands } from './run';

const PREVIOUS_TAP_MS = 400; // so long the application ignores a second tap

const BUNDLER_FILE = 'src/shell/entry.bundle?platform=android&dev=false&transform.routerRoot=src%2Fapp';

/** The address of the Android code: built by `npm test`, or made by the bundler of `npm start`. */
async function codeAddress(app: string): Promise<string> {
  const built = await fetch(`${app}/metadata.json`).then((reply) => reply.json().catch(() => null));
  const file = built?.fileMetadata.android.bundle ?? BUNDLER_FILE;
  return `${app}/${file}`;
}

/** A phone on which the application has just been opened. */
export async function openPhone(app: string) {
  const child = fork(`${__dirname}/run.ts`, {
    execArgv: ['--import', './scripts/typescript.mjs'],
    env: { ...process.env, TZ: 'Europe/Warsaw' },
    serialization: 'advanced',
  });
  const ask = async <Name extends keyof Commands>(name: Name, ...input: Parameters<Commands[Name]>) => {
    child.send({ name, input });
    const [{ answer }] = await once(child, 'message');
    return answer as Awaited<ReturnType<Commands[Name]>>;
  };
  await ask('start', await codeAddress(app));

  return {
    ask,
    sees: (text: string) => expect.poll(() => ask('readScreen')).toContain(text),
    type: (text: string) => expect.poll(() => ask('type', text)).toBe(true),
    tap: async (name: string) => {
      await new Promise((resolve) => setTimeout(resolve, PREVIOUS_TAP_MS));
      await expect.poll(() => ask('tap', name)).toBe(true);
    },
    close: () => child.kill(),
  };
}
