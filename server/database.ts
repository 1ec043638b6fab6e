import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { inspect } from 'node:util';
import type { PgliteConnection } from '@supabase/lite/pglite';

const supabaseFolder = new URL('../supabase/', import.meta.url);
const readSqlFile = (fileName: string) => readFileSync(new URL(fileName, supabaseFolder), 'utf8');

const migrations = readdirSync(new URL('migrations/', supabaseFolder))
  .filter((name) => name.endsWith('.sql'))
  .sort()
  .map((name) => ({ name, sql: readSqlFile(`migrations/${name}`) }));
const basicsSql = readSqlFile('basics.sql');
const seedSql = readSqlFile('seed.sql');
const sampleAccountsSql = readSqlFile('sample-accounts.sql');

/** Every hosted Supabase project has these roles from the start. */
export const CREATE_ROLES_SQL = `
  create role anon;
  create role authenticated;
  create role service_role bypassrls;
  create role supabase_auth_admin;
`;
/** Every hosted Supabase project grants these rights from the start. */
const GRANT_RIGHTS_SQL = `
  grant usage on schema public, auth, storage to anon, authenticated, service_role;
  grant all on all tables in schema storage to anon, authenticated, service_role;
  alter default privileges in schema public grant all on tables to anon, authenticated, service_role;
  alter default privileges in schema public grant all on sequences to anon, authenticated, service_role;
  alter default privileges in schema public grant all on functions to anon, authenticated, service_role;
`;

/** Hash of the SQL files for the schema and the sample data. It changes when one of these files changes. */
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
 * Moves the dates of all sample live trainings forward by the number of days that have passed since the dates were last
 * set, and resets the sample accounts. Does nothing if no day has passed.
 */
export async function moveSampleDates({ driver }: Pick<PgliteConnection, 'driver'>) {
  await driver.transaction(async (transaction) => {
    // In this time zone, a live training at 19:00 stays at 19:00 even if the clocks change.
    await transaction.exec(`set local time zone 'Europe/Warsaw'`);
    const { rows } = await transaction.query<{ days: number }>(`select now()::date - today as days from sample.clock`);
    const daysPassed = rows[0]?.days ?? 0;
    if (daysPassed <= 0) return;
    // The ends of the challenges come first, because a live training cannot start after the end of its challenge.
    await transaction.exec(`
      update programs set challenge_ends_at = challenge_ends_at + interval '${daysPassed} days'
        where challenge_ends_at is not null;
      update trainings set starts_at = starts_at + interval '${daysPassed} days',
        live_ended_at = live_ended_at + interval '${daysPassed} days' where starts_at is not null;
      delete from chat_messages where training_id in (select id from trainings where starts_at is not null);
      update sample.clock set today = today + ${daysPassed};
    `);
    await transaction.exec(sampleAccountsSql);
  });
}

/**
 * By default, `@supabase/lite` gives all roles access to every table before its first response. With this state, it
 * skips that step. So only the migrations grant access, as in a hosted project.
 */
export const preventAutomaticGrants = (connection: PgliteConnection) =>
  Object.assign(connection, { rlsState: 'active' });

/** Parsers that convert database values to the format of a hosted project. The keys are the ids of PostgreSQL types. */
export const PARSER_BY_TYPE_ID = {
  // `timestamptz`: becomes a complete ISO 8601 date.
  1184: (value: string) => value.replace(' ', 'T').replace(/([+-]\d\d)$/, '$1:00'),
  // `numeric`: becomes a number instead of a string.
  1700: Number,
};

/**
 * Makes the API return the error code when a stored procedure raises an error (`P0001`) or a check constraint fails
 * (`23514`), like a hosted project. Without this, `@supabase/lite` would respond with status 500.
 */
export function preserveErrorCodes(connection: PgliteConnection) {
  const normalizeError = connection.normalizeDbError.bind(connection);
  connection.normalizeDbError = (thrownError) => {
    const error = normalizeError(thrownError);
    if (!(error instanceof Error)) return error;
    const { code, detail, hint } = error as Error & { code?: string; detail?: string; hint?: string };
    // `@supabase/lite` prints every error, even an expected one. This reduces the output to one line for each error.
    const oneLineFormat = { [inspect.custom]: () => `Database: ${code ?? ''} ${error.message}` };
    if (code !== 'P0001' && code !== '23514') return Object.assign(error, oneLineFormat);

    const errorBody = { code, message: error.message, details: detail ?? null, hint: hint ?? null };
    // If an error has the code "PGRST", `@supabase/lite` reads the status and the body of the response from the error.
    return Object.assign(new Error(JSON.stringify(errorBody)), {
      code: 'PGRST',
      detail: '{"status":400,"headers":{}}',
      ...oneLineFormat,
    });
  };
}
