import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { inspect } from 'node:util';
import type { PgliteConnection } from '@supabase/lite/pglite';

const folder = new URL('../supabase/', import.meta.url);
const read = (name: string) => readFileSync(new URL(name, folder), 'utf8');

const migrations = readdirSync(new URL('migrations/', folder))
  .filter((name) => name.endsWith('.sql'))
  .sort()
  .map((name) => ({ name, sql: read(`migrations/${name}`) }));
const basics = read('basics.sql');
const seed = read('seed.sql');
const sampleAccounts = read('sample-accounts.sql');

/** What a hosted project has from the start. */
export const ROLES = `
  create role anon;
  create role authenticated;
  create role service_role bypassrls;
  create role supabase_auth_admin;
`;
const RIGHTS = `
  grant usage on schema public, auth, storage to anon, authenticated, service_role;
  grant all on all tables in schema storage to anon, authenticated, service_role;
  alter default privileges in schema public grant all on tables to anon, authenticated, service_role;
  alter default privileges in schema public grant all on sequences to anon, authenticated, service_role;
  alter default privileges in schema public grant all on functions to anon, authenticated, service_role;
`;

/** Changes with every line of schema and sample data. */
export const schemaVersion = createHash('sha256')
  .update([ROLES, RIGHTS, ...migrations.map(({ sql }) => sql), basics, seed, sampleAccounts].join('\n'))
  .digest('hex');

export async function createSchema({ driver }: PgliteConnection, backendUrl: string) {
  await driver.exec(RIGHTS);
  for (const { name, sql } of migrations) {
    await driver.exec(sql).catch((error: Error) => {
      throw new Error(`${name}: ${error.message}`);
    });
  }
  await driver.query(`select set_config('melvora.backend_url', $1, false)`, [backendUrl]);
  await driver.exec(basics);
  await driver.exec(seed);
  await driver.exec(sampleAccounts);
  await driver.exec(`
    create schema sample;
    create table sample.clock as select (now() at time zone 'Europe/Warsaw')::date as today;
  `);
}

/** On a later day the live days move along by whole days, and the sample accounts begin anew. */
export async function moveSampleDates({ driver }: Pick<PgliteConnection, 'driver'>) {
  await driver.transaction(async (transaction) => {
    await transaction.exec(`set local time zone 'Europe/Warsaw'`); // a live at 19:00 stays at 19:00 when the clocks change
    const { rows } = await transaction.query<{ days: number }>(`select now()::date - today as days from sample.clock`);
    const days = rows[0]?.days ?? 0;
    if (days <= 0) return;
    await transaction.exec(`
      update trainings set starts_at = starts_at + interval '${days} days',
        live_ended_at = live_ended_at + interval '${days} days' where starts_at is not null;
      delete from chat_messages where training_id in (select id from trainings where starts_at is not null);
      update programs set challenge_ends_at = challenge_ends_at + interval '${days} days'
        where challenge_ends_at is not null;
      update sample.clock set today = today + ${days};
    `);
    await transaction.exec(sampleAccounts);
  });
}

/** Before its first answer the package would open every table to all roles; the migrations alone say who may what. */
export const keepRights = (connection: PgliteConnection) => Object.assign(connection, { rlsState: 'active' });

/** Times in full ISO 8601 and numbers as numbers, as the hosted interface sends them. */
export const PARSERS = {
  1184: (value: string) => value.replace(' ', 'T').replace(/([+-]\d\d)$/, '$1:00'),
  1700: Number,
};

/** Refusals and failed checks keep their code; the package alone would answer 500. */
export function keepRefusalCodes(connection: PgliteConnection) {
  const normalize = connection.normalizeDbError.bind(connection);
  connection.normalizeDbError = (thrown) => {
    const error = normalize(thrown);
    if (!(error instanceof Error)) return error;
    const { code, detail, hint } = error as Error & { code?: string; detail?: string; hint?: string };
    // the package prints every error, refusals too: one line is enough
    const line = { [inspect.custom]: () => `Database: ${code ?? ''} ${error.message}` };
    if (code !== 'P0001' && code !== '23514') return Object.assign(error, line);

    const body = { code, message: error.message, details: detail ?? null, hint: hint ?? null };
    return Object.assign(new Error(JSON.stringify(body)), {
      code: 'PGRST',
      detail: '{"status":400,"headers":{}}',
      ...line,
    });
  };
}
