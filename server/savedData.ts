import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { schemaVersion } from './database.ts';

/** What a start of the backend saves for the next one. `schema` is the `schemaVersion` of the saved data. */
type SavedState = { schema: string; url: string; jwtSecret: string };

const getStateFile = (folder: string) => join(folder, 'saved.json');

/**
 * Returns what the last start has saved. If its data has another schema or address, or if it was interrupted, this
 * function deletes the data and returns null.
 */
export function readSavedState(folder: string, url: string): SavedState | null {
  try {
    const saved: SavedState = JSON.parse(readFileSync(getStateFile(folder), 'utf8'));
    if (saved.schema === schemaVersion && saved.url === url) return saved;
    console.log('The sample data have changed since the last start: beginning anew.');
  } catch {
    // There is no such file, because no start was completed in this folder.
  }
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  return null;
}

/** Must be called when a start is complete. The saved secret keeps the users signed in after a restart. */
export function save(folder: string, url: string, jwtSecret: string) {
  const saved: SavedState = { schema: schemaVersion, url, jwtSecret };
  writeFileSync(getStateFile(folder), JSON.stringify(saved), { mode: 0o600 });
}

/** Creates a folder that is deleted when the process ends. */
export function createTemporaryFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'melvora-'));
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
  return folder;
}
