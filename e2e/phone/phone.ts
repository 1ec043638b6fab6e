import { fork } from 'node:child_process';
import { once } from 'node:events';
import { expect } from '@playwright/test';
import type { Commands } from './run';

/** Pause before each tap. The app would ignore a faster one, because it ignores the second tap of a double tap. */
const DOUBLE_TAP_PAUSE_MS = 400;

/** Path of the Android bundle on the development server. */
const DEV_BUNDLE_PATH = 'src/shell/entry.bundle?platform=android&dev=false&transform.routerRoot=src%2Fapp';

/** Returns the URL of the Android bundle. `npm test` builds it in advance, and `npm start` on request. */
async function getBundleUrl(appUrl: string): Promise<string> {
  const metadata = await fetch(`${appUrl}/metadata.json`).then((response) => response.json().catch(() => null));
  const path = metadata?.fileMetadata.android.bundle ?? DEV_BUNDLE_PATH;
  return `${appUrl}/${path}`;
}

/** Starts the Android version of the app in a simulated phone, and returns functions to use it. */
export async function openPhone(appUrl: string) {
  const child = fork(`${__dirname}/run.ts`, {
    execArgv: ['--import', './scripts/typescript.mjs'],
    env: { ...process.env, TZ: 'Europe/Warsaw' },
    serialization: 'advanced',
  });
  const runCommand = async <Name extends keyof Commands>(name: Name, ...input: Parameters<Commands[Name]>) => {
    child.send({ name, input });
    const [{ answer }] = await once(child, 'message');
    return answer as Awaited<ReturnType<Commands[Name]>>;
  };
  await runCommand('start', await getBundleUrl(appUrl));

  return {
    runCommand,
    waitForText: (text: string) => expect.poll(() => runCommand('readScreen')).toContain(text),
    type: (text: string) => expect.poll(() => runCommand('type', text)).toBe(true),
    tap: async (name: string) => {
      await new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_PAUSE_MS));
      await expect.poll(() => runCommand('tap', name)).toBe(true);
    },
    close: () => child.kill(),
  };
}
