import { fork } from 'node:child_process';
import { once } from 'node:events';
import { expect } from '@playwright/test';
import type { PhoneCommands } from './run';

/** Pause before each tap. Without it, the app would treat two taps as a double tap and ignore the second one. */
const PAUSE_BEFORE_TAP_MS = 400;

/** Path of the Android bundle on the development server. */
const DEV_BUNDLE_PATH = 'src/shell/entry.bundle?platform=android&dev=false&transform.routerRoot=src%2Fapp';

/** Returns the URL of the Android bundle. `npm test` builds it in advance, and `npm start` builds it on request. */
async function getBundleUrl(appUrl: string): Promise<string> {
  const buildMetadata = await fetch(`${appUrl}/metadata.json`).then((response) => response.json().catch(() => null));
  const bundlePath = buildMetadata?.fileMetadata.android.bundle ?? DEV_BUNDLE_PATH;
  return `${appUrl}/${bundlePath}`;
}

/** Starts the Android version of the app on a simulated phone. Returns functions that control the phone. */
export async function openPhone(appUrl: string) {
  const phoneProcess = fork(`${__dirname}/run.ts`, {
    execArgv: ['--import', './scripts/typescript.mjs'],
    env: { ...process.env, TZ: 'Europe/Warsaw' },
    serialization: 'advanced',
  });
  const runCommand = async <Name extends keyof PhoneCommands>(
    commandName: Name,
    ...commandArguments: Parameters<PhoneCommands[Name]>
  ) => {
    phoneProcess.send({ name: commandName, input: commandArguments });
    const [{ answer }] = await once(phoneProcess, 'message');
    return answer as Awaited<ReturnType<PhoneCommands[Name]>>;
  };
  await runCommand('start', await getBundleUrl(appUrl));

  return {
    runCommand,
    waitForText: (text: string) => expect.poll(() => runCommand('readScreen')).toContain(text),
    type: (text: string) => expect.poll(() => runCommand('type', text)).toBe(true),
    tap: async (name: string) => {
      await new Promise((resolve) => setTimeout(resolve, PAUSE_BEFORE_TAP_MS));
      await expect.poll(() => runCommand('tap', name)).toBe(true);
    },
    close: () => phoneProcess.kill(),
  };
}
