import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { inspect } from 'node:util';
import type { PgliteConnection } from '@supabase/lite/pglite';

const supabaseFolder = new URL('../supabase/', import.meta.url);
const readSql = (name: string) => readFileSync(new URL(name, supabaseFolder), 'utf8');

const migrations = readdirSync(new URL('migrations/', supabaseFolder))
  .filter((name) => name.endsWith('.sql'))
  .sort()
  .map((name) => ({ name, sql: readSql(`migrations/${name}`) }));
const basicsSql = readSql('basics.sql');
const seedSql = readSql('seed.sql');
const sampleAccountsSql = readSql('sample-accounts.sql');

/** The roles that every hosted project has from the start. */
export const CREATE_ROLES_SQL = `
  create role anon;
  create role authenticated;
  create role service_role bypassrls;
  create role supabase_auth_admin;
`;
/** The rights that every hosted project grants from the start. */
const GRANT_RIGHTS_SQL = `
  grant usage on schema public, auth, storage to anon, authenticated, service_role;
  grant all on all tables in schema storage to anon, authenticated, service_role;
  alter default privileges in schema public grant all on tables to anon, authenticated, service_role;
  alter default privileges in schema public grant all on sequences to anon, authenticated, service_role;
  alter default privileges in schema public grant all on functions to anon, authenticated, service_role;
`;

/** Hash of the schema and the sample data. It changes with every edit of their SQL files. */
export const schemaVersion = createHash('sha256')
  .update(
    [
      CREATE_ROLES_SQL,
      GRANT_RIGHTS_SQL,
      ...migrations.map(({ sql }) => sql),
      basicsSql,
      seedSql,
      sampleAccountsSql,
    ].join('\n'),
  )
  .digest('hex');

/** Creates all tables and procedures, and adds the sample data. */
export async function createSchema({ driver }: PgliteConnection, backendUrl: string) {
  await driver.exec(GRANT_RIGHTS_SQL);
  for (const { name, sql } of migrations) {
    await driver.exec(sql).catch((error: Error) => {
      throw new Error(`${name}: ${error.message}`);
    });
  }
  await driver.query(`select set_config('melvora.backend_url', $1, false)`, [backendUrl]);
  await driver.exec(basicsSql);
  await driver.exec(seedSql);
  await driver.exec(sampleAccountsSql);
  await driver.exec(`
    create schema sample;
    create table sample.clock as select (now() at time zone 'Europe/Warsaw')::date as today;
  `);
}

/**
 * Moves the dates of all sample lives forward by the number of days that have passed since they were last set, and
 * resets the sample accounts. Does nothing when it is still the same day.
 */
export async function moveSampleDates({ driver }: Pick<PgliteConnection, 'driver'>) {
  await driver.transaction(async (transaction) => {
    // In this time zone, a live at 19:00 stays at 19:00 when summer time begins or ends.
    await transaction.exec(`set local time zone 'Europe/Warsaw'`);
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
    await transaction.exec(sampleAccountsSql);
  });
}

/**
 * Before its first response, `@supabase/lite` would give all roles access to every table. This makes it believe that it
 * has done so already. So only the migrations grant access, as in a hosted project.
 */
export const preventAutomaticGrants = (connection: PgliteConnection) =>
  Object.assign(connection, { rlsState: 'active' });

/** Converts values to the format of a hosted project. The keys are the ids of PostgreSQL types. */
export const VALUE_PARSERS = {
  // `timestamptz`, as a complete ISO 8601 date.
  1184: (value: string) => value.replace(' ', 'T').replace(/([+-]\d\d)$/, '$1:00'),
  // `numeric`.
  1700: Number,
};

/**
 * Makes the API return the error code when a procedure refuses a call (`P0001`) or a check constraint fails (`23514`),
 * as a hosted project does. Without this, `@supabase/lite` would respond with status 500.
 */
export function keepErrorCodes(connection: PgliteConnection) {
  const normalize = connection.normalizeDbError.bind(connection);
  connection.normalizeDbError = (thrown) => {
    const error = normalize(thrown);
    if (!(error instanceof Error)) return error;
    const { code, detail, hint } = error as Error & { code?: string; detail?: string; hint?: string };
    // The package prints every error, also the expected ones. With this, it prints only one line.
    const printedAsOneLine = { [inspect.custom]: () => `Database: ${code ?? ''} ${error.message}` };
    if (code !== 'P0001' && code !== '23514') return Object.assign(error, printedAsOneLine);

    const body = { code, message: error.message, details: detail ?? null, hint: hint ?? null };
    // From an error with the code "PGRST", the package takes the status and the body of the response.
    return Object.assign(new Error(JSON.stringify(body)), {
      code: 'PGRST',
      detail: '{"status":400,"headers":{}}',
      ...printedAsOneLine,
    });
  };
}
