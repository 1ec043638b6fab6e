import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { schemaVersion } from './database.ts';

type Saved = { schema: string; url: string; jwtSecret: string };

const note = (folder: string) => join(folder, 'saved.json');

/** The note of an earlier start. Data of another schema or address, or half a start, are cleared away. */
export function readSaved(folder: string, url: string): Saved | null {
  try {
    const saved: Saved = JSON.parse(readFileSync(note(folder), 'utf8'));
    if (saved.schema === schemaVersion && saved.url === url) return saved;
    console.log('The sample data have changed since the last start: beginning anew.');
  } catch {
    // no start has finished here yet
  }
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  return null;
}

/** Sessions outlive a restart because their secret does. */
export function save(folder: string, url: string, jwtSecret: string) {
  const saved: Saved = { schema: schemaVersion, url, jwtSecret };
  writeFileSync(note(folder), JSON.stringify(saved), { mode: 0o600 });
}

export function temporaryFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'melvora-'));
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
  return folder;
}
