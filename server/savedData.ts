import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { schemaVersion } from './database.ts';

/** Information about the saved data, for the next start of the backend. `schema` is the `schemaVersion` of the data. */
type SavedState = { schema: string; url: string; jwtSecret: string };

const getStateFilePath = (folder: string) => join(folder, 'saved.json');

/**
 * Returns the secret that the previous start of the backend has saved. If `isFresh` is true, if the saved data has a
 * different schema or URL, or if the previous start was interrupted, also deletes the data and returns `isNew: true`.
 *
 * New data keeps the old secret. Otherwise the server could not read the tokens of users who are still signed in, and
 * their app would show an error for up to an hour instead of signing them out.
 */
export function readSavedState(folder: string, url: string, isFresh = false) {
  let savedState: SavedState | null = null;
  try {
    savedState = JSON.parse(readFileSync(getStateFilePath(folder), 'utf8'));
  } catch {
    // The file does not exist, because no start has been completed with this folder.
  }
  const isNew = isFresh || savedState?.schema !== schemaVersion || savedState.url !== url;
  if (isNew) {
    if (savedState && !isFresh) console.log('The sample data have changed since the last start: beginning anew.');
    rmSync(folder, { recursive: true, force: true });
    mkdirSync(folder, { recursive: true });
  }
  return { isNew, jwtSecret: savedState?.jwtSecret };
}

/** Call this when the backend has started successfully. The saved secret keeps users signed in after a restart. */
export function save(folder: string, url: string, jwtSecret: string) {
  const savedState: SavedState = { schema: schemaVersion, url, jwtSecret };
  writeFileSync(getStateFilePath(folder), JSON.stringify(savedState), { mode: 0o600 });
}

/** Creates a folder that is deleted when the process ends. */
export function createTemporaryFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'melvora-'));
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
  return folder;
}
