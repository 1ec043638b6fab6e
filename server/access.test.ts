/*
 * Checks who may read, change and call what, by sending the same requests as different users to
 * one test backend and comparing the returned rows and error codes. The backend, its sample data
 * and the clients at the top are shared by the tests, so a test that changes a policy or the
 * schema has to undo that before the next one runs. Checks that expect nothing back are often
 * paired with one that must succeed, which shows that the refusal depends on the user. The
 * production tests come last, because they switch the environment setting and leave it switched.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';
import { startTestBackend } from './testBackend.ts';

const testBackend = await startTestBackend();
const olaClient = await testBackend.signIn('ola@melvora.test'); // The sample data has plan runs, awards and a profile for Ola.
const ewaClient = await testBackend.signIn('ewa@melvora.test');
const { signedOutClient } = testBackend;
// The read test below expects at least one row for Ola in each personal table, so this makes sure
// that there is one in user_experiments.
await olaClient.from('user_experiments').insert({ user_id: olaClient.userId, experiment: 'prompt', variant: 'A' });

/**
 * The read test and the account deletion test both go through this list. A table added here needs
 * a row that belongs to Ola, and readPolicy must be the exact name of its read policy, because the
 * test rewrites that policy.
 */
const PERSONAL_TABLES = [
  { table: 'profiles', ownerColumn: 'id', readPolicy: 'own_read' },
  { table: 'user_preferences', ownerColumn: 'user_id', readPolicy: 'own_read' },
  { table: 'user_experiments', ownerColumn: 'user_id', readPolicy: 'own_read' },
  { table: 'program_runs', ownerColumn: 'user_id', readPolicy: 'own_read' },
  { table: 'user_awards', ownerColumn: 'user_id', readPolicy: 'own_read' },
];

describe('personal data', () => {
  it.each(PERSONAL_TABLES)('$table: users can only read their own rows', async ({ table, ownerColumn, readPolicy }) => {
    // Counts only Ola's rows, so rows that the reader owns do not matter. A refused request has no
    // data and also counts as 0, which is why the signed-out check looks at the error code
    // instead.
    const countRowsFor = async (reader: typeof signedOutClient) =>
      (await reader.from(table).select('*').eq(ownerColumn, olaClient.userId)).data?.length ?? 0;
    // Without this, the 0 for Ewa could simply mean that the table is empty.
    expect(await countRowsFor(olaClient)).toBeGreaterThan(0);
    expect(await countRowsFor(ewaClient)).toBe(0);
    // 42501 is PostgreSQL's code for insufficient privilege. A row policy silently filters rows on
    // reading, so this error shows that signed-out users have no right to select from the table at
    // all.
    expect((await signedOutClient.from(table).select('*')).error?.code).toBe('42501');

    // This proves that the check above can fail: with an open policy, Ewa can read these rows.
    await testBackend.database.exec(`alter policy ${readPolicy} on ${table} using (true)`);
    expect(await countRowsFor(ewaClient)).toBeGreaterThan(0);
    // Puts the owner condition back, because later tests use the same database. The count after it
    // confirms that the policy filters again.
    await testBackend.database.exec(
      `alter policy ${readPolicy} on ${table} using (${ownerColumn} = (select auth.uid()))`,
    );
    expect(await countRowsFor(ewaClient)).toBe(0);
  });

  it('cannot be read by other users through the views', async () => {
    // There is no filter on the user here, so the empty result for Ewa also requires that the
    // sample data gives her no rows of her own in these views.
    for (const view of ['v_active_programs', 'user_rewards']) {
      expect((await olaClient.from(view).select('*')).data?.length).toBeGreaterThan(0);
      expect((await ewaClient.from(view).select('*')).data).toEqual([]);
      expect((await signedOutClient.from(view).select('*')).error?.code).toBe('42501');
    }
  });

  it('cannot be changed by other users', async () => {
    // Row security hides Ola's row from this update, so it matches nothing and reports no error.
    // The select makes the update return the changed rows, and an empty list then proves that
    // nothing was changed.
    const response = await ewaClient
      .from('profiles')
      .update({ first_name: 'Ewa' })
      .eq('id', olaClient.userId)
      .select('id');
    expect(response.data).toEqual([]);
    // Ewa and the signed-out client try to insert a row in Ola's name. Ola then inserts the
    // identical row successfully, so the refusals are caused by the sender and not by the values.
    const olaRow = { user_id: olaClient.userId, experiment: 'other', variant: 'B' };
    expect((await ewaClient.from('user_experiments').insert(olaRow)).error?.code).toBe('42501');
    expect((await signedOutClient.from('user_experiments').insert(olaRow)).error?.code).toBe('42501');
    expect((await olaClient.from('user_experiments').insert(olaRow)).error).toBeNull();

    // Takes the id of an unfinished run that really belongs to Ola. For Ewa, the procedures answer
    // as if the run did not exist, while a signed-out client may not even call them.
    const { data: runs } = await olaClient.from('program_runs').select('id').is('completed_at', null);
    const runId = runs?.[0]?.id;
    for (const procedure of ['deactivate_program', 'reset_active_program']) {
      expect((await ewaClient.rpc(procedure, { p_active_program_id: runId })).error?.message).toBe(
        'active_program_not_found',
      );
      expect((await signedOutClient.rpc(procedure, { p_active_program_id: runId })).error?.code).toBe('42501');
    }
  });

  it('has columns that not even its owner can change', async () => {
    const profiles = olaClient.from('profiles');
    // Both updates address the same row as the same user. Only the column differs, so the error
    // for created_at comes from the column rights and not from the row policy.
    expect((await profiles.update({ first_name: 'Ola' }).eq('id', olaClient.userId)).error).toBeNull();
    expect((await profiles.update({ created_at: '2020-01-01' }).eq('id', olaClient.userId)).error?.code).toBe('42501');
    // Users may read their awards but not insert them, otherwise they could give themselves a
    // badge.
    const award = { user_id: olaClient.userId, kind: 'badge', target_id: 5 };
    expect((await olaClient.from('user_awards').insert(award)).error?.code).toBe('42501');

    // If this finds a new column, the app cannot save it, because the column is missing in `grant update`.
    const { rows } = await testBackend.database.query<{ name: string }>(`
      select table_name || '.' || column_name as name from information_schema.columns
      where table_name in ('profiles', 'user_preferences')
        and not has_column_privilege('authenticated', table_name, column_name, 'update')
      order by name`);
    // The complete list of columns that users cannot update. A new column that is meant to stay
    // read-only must be added here, in alphabetical order because of the sorting in the query.
    expect(rows.map(({ name }) => name)).toEqual(['profiles.created_at', 'profiles.id', 'user_preferences.user_id']);
  });

  it('has a maximum size, so that one user cannot fill the database', async () => {
    const longText = 'x'.repeat(10_000);
    // One case for a text column, one for a list and one for a procedure parameter. The list has a
    // single long element, so a limit on the number of elements alone would not pass this test.
    const oversizedWrites = [
      olaClient.from('profiles').update({ first_name: longText }).eq('id', olaClient.userId),
      olaClient
        .from('user_preferences')
        .update({ goals: [longText] })
        .eq('user_id', olaClient.userId),
      olaClient.rpc('record_consent', {
        p_kind: 'terms',
        p_document_version: '1',
        p_text: longText,
        p_platform: 'android',
      }),
    ];
    // 23514 is PostgreSQL's code for a violated check constraint, so the database itself refuses
    // the text.
    for (const { error } of await Promise.all(oversizedWrites)) expect(error?.code).toBe('23514');

    // Each row gets its own experiment name, from 0 to 1000, so that duplicates cannot be the
    // reason for the refusal. The rows are sent as one insert, which fails as a whole and leaves
    // none of them behind.
    const rows = Array.from({ length: 1001 }, (_, n) => ({
      user_id: olaClient.userId,
      experiment: `${n}`,
      variant: 'A',
    }));
    expect((await olaClient.from('user_experiments').insert(rows)).error?.message).toBe('too_many_rows');

    // This insert goes straight to the database instead of through a client, so the row limit must
    // also hold there. The runs are created with deactivated_at already set.
    const insertManyRuns = `insert into program_runs (user_id, program_id, deactivated_at)
      select '${ewaClient.userId}', 1, now() from generate_series(1, 1001)`;
    await expect(testBackend.database.exec(insertManyRuns)).rejects.toThrow('too_many_rows');
  });

  it('includes photos: only their owner can list, upload and remove them', async () => {
    const photo = new Blob(['x'], { type: 'image/png' });
    // The first folder of the path is the user's id. The uploads below show that it decides who
    // may write there.
    const photoPath = `${olaClient.userId}/1.png`;
    expect((await olaClient.storage.from('avatars').upload(photoPath, photo)).error).toBeNull();
    // A second upload to the same path is a conflict and does not replace the photo.
    expect((await olaClient.storage.from('avatars').upload(photoPath, photo)).error).toMatchObject({
      statusCode: '409',
    });
    expect((await ewaClient.storage.from('avatars').upload(`${olaClient.userId}/2.png`, photo)).error).not.toBeNull();
    // The result is not checked here. The list for Ola below shows that her photo is still there,
    // and also that Ewa's 2.png was not stored.
    await ewaClient.storage.from('avatars').remove([photoPath]);

    const listPhotosFor = async (reader: typeof signedOutClient) =>
      ((await reader.storage.from('avatars').list(olaClient.userId)).data ?? []).map((file) => file.name);
    expect(await listPhotosFor(olaClient)).toEqual(['1.png']);
    expect(await listPhotosFor(ewaClient)).toEqual([]);
    expect(await listPhotosFor(signedOutClient)).toEqual([]);
  });
});

describe('restricted content', () => {
  it('only returns the page of a reward to users who have the reward', async () => {
    // Even Ola, who has a reward, cannot select the url from the table. The procedure is the way
    // to get it, and it returns an empty list instead of an error to users without the reward.
    expect((await olaClient.from('rewards').select('title, url')).error?.code).toBe('42501');
    expect((await olaClient.rpc('claimed_reward', { p_reward_id: 2 })).data).toHaveLength(1);
    expect((await ewaClient.rpc('claimed_reward', { p_reward_id: 2 })).data).toEqual([]);
  });

  it('only returns the discount code of a benefit to users who have earned its badge', async () => {
    const olaBenefits = (await olaClient.rpc('partner_benefits_list')).data;
    expect(olaBenefits).toContainEqual(expect.objectContaining({ discount_code: 'PLAN15' }));
    const ewaBenefits = (await ewaClient.rpc('partner_benefits_list')).data;
    // For a list, toMatchObject also compares length and order. Ewa therefore sees both benefits,
    // and only the code of the second one is withheld.
    expect(ewaBenefits).toMatchObject([{ discount_code: 'MELVORA20' }, { discount_code: null }]);
  });

  it('hides a secret badge until the user has earned it', async () => {
    const { data } = await ewaClient.rpc('my_achievements');
    // The badge must still be in the list with its id and visibility. If it were left out, find
    // would return undefined and the check below would fail.
    const secretBadge = data.find((badge: { id: number }) => badge.id === 17);
    expect(secretBadge).toMatchObject({
      visibility: 'secret',
      title: null,
      description: null,
      image_url: null,
      tier: null,
    });
  });

  it('only returns the videos of an unpublished plan to users who have started the plan', async () => {
    // Asks for a video that both users may watch and for one from the unpublished plan. An id that
    // is not allowed is left out of the answer, and the rest of the request still succeeds.
    const fetchVideos = async (reader: typeof signedOutClient) =>
      (await reader.functions.invoke('sign-video-url', { body: { exerciseIds: [1012, 9012] } })).data?.videos;
    // JavaScript lists number-like keys in ascending order, so the order in which the function
    // returns the videos does not matter.
    expect(Object.keys(await fetchVideos(olaClient))).toEqual(['1012', '9012']);
    expect(Object.keys(await fetchVideos(ewaClient))).toEqual(['1012']);
    expect(await fetchVideos(signedOutClient)).toBeUndefined();
  });
});

// Finds security mistakes in the schema that the tests for single tables would not notice. Each returned row is a
// mistake.
const SECURITY_MISTAKES_SQL = `
  select 'no row security' as leak, relname as what from pg_class
    where relnamespace = 'public'::regnamespace and relkind = 'r' and not relrowsecurity
  union all
  select 'view with owner rights', relname from pg_class
    where relnamespace = 'public'::regnamespace and relkind = 'v'
      and coalesce(array_to_string(reloptions, ','), '') !~ 'security_invoker=(true|on|1)'
  union all
  select 'open to signed out', relname from pg_class
    where relnamespace = 'public'::regnamespace and has_any_column_privilege('anon', oid, 'select')
      and relkind in ('r', 'v')
  union all
  select 'definer open to signed out', proname from pg_proc
    where pronamespace = 'public'::regnamespace and prosecdef and has_function_privilege('anon', oid, 'execute')
  union all
  select 'definer without a check of the user', proname from pg_proc
    where pronamespace = 'public'::regnamespace and prosecdef and has_function_privilege('authenticated', oid, 'execute')
      and prosrc !~ 'auth.uid|private.(me|my_run|may_use_tools)|my_staff_role'
  union all
  select 'definer without search_path', proname from pg_proc
    where pronamespace = 'public'::regnamespace and prosecdef
      and coalesce(array_to_string(proconfig, ','), '') !~ 'search_path'
  union all
  select 'write rule always true', tablename || ': ' || policyname from pg_policies
    where schemaname in ('public', 'storage') and cmd <> 'SELECT' and 'true' in (qual, with_check)`;

it('the schema has no security mistakes, and the query above finds each kind of mistake', async () => {
  const findSecurityMistakes = async () =>
    (await testBackend.database.query<{ leak: string }>(SECURITY_MISTAKES_SQL)).rows.map((row) => row.leak);
  // This is the check of the real schema, so it has to run before the mistakes are planted.
  expect(await findSecurityMistakes()).toEqual([]);

  // The table has no row security. The view lacks security_invoker and is granted to anon. The
  // function runs with its owner's rights, is open to anon, does not check the user and sets no
  // search_path, which makes three mistakes. The policy accepts any inserted row. Together these
  // give the seven results below.
  await testBackend.database.exec(`
    begin;
    create table planted (id int);
    create view planted_view as select * from profiles;
    grant select on planted_view to anon;
    create function planted_call() returns int language sql security definer as 'select 1';
    grant execute on function planted_call to anon, authenticated;
    create policy planted_rule on user_awards for insert with check (true);
  `);
  // The order follows the parts of the query. A new part needs a planted mistake above and its
  // label at the matching place here.
  expect(await findSecurityMistakes()).toEqual([
    'no row security',
    'view with owner rights',
    'open to signed out',
    'definer open to signed out',
    'definer without a check of the user',
    'definer without search_path',
    'write rule always true',
  ]);
  // Removes everything that was planted. The mistakes never leave this transaction, so the later
  // tests do not see them.
  await testBackend.database.exec('rollback');
});

it('the generated types contain every column and parameter. If not, run `npm run generate-types`', async () => {
  const { rows } = await testBackend.database.query<{ owner: string; name: string }>(`
    select table_name as owner, column_name as name from information_schema.columns where table_schema = 'public'
    union all
    select routine_name, parameter_name
    from information_schema.routines join information_schema.parameters using (specific_schema, specific_name)
    where specific_schema = 'public' and parameter_mode = 'IN'`);
  const generatedTypes = readFileSync(new URL('../src/data/database.types.ts', import.meta.url), 'utf8');
  // For the owner profiles and the name first_name, this looks for " profiles: {", then a Row or
  // Args block with " first_name: " in it. Excluding the closing brace keeps the match inside that
  // block, the leading space stops a name from matching the end of a longer one, and the optional
  // question mark allows optional parameters.
  const isMissing = ({ owner, name }: (typeof rows)[number]) =>
    !new RegExp(` ${owner}: {\\s+(Row|Args): {[^}]* ${name}\\??: `).test(generatedTypes);
  expect(rows.filter(isMissing)).toEqual([]);
});

it('users can only call a new procedure after a migration has granted it', async () => {
  // PostgreSQL lets every role execute a new function unless the default privileges were changed.
  // The result is false only if the schema has taken that default away.
  await testBackend.database.exec(`begin; create function new_call() returns int language sql as 'select 1'`);
  const { rows } = await testBackend.database.query(
    `select has_function_privilege('authenticated', 'new_call()', 'execute') as can_call`,
  );
  await testBackend.database.exec('rollback');
  expect(rows).toEqual([{ can_call: false }]);
});

describe('a session', () => {
  it('ends when the user signs in on another device', async () => {
    const firstDeviceClient = await testBackend.signIn('iza@melvora.test');
    const secondDeviceClient = await testBackend.signIn('iza@melvora.test');
    // Keeps the first device's session before it is ended, because its refresh token is needed
    // below to try to bring the session back.
    const { data } = await firstDeviceClient.auth.getSession();
    const claimSession = (deviceClient: typeof firstDeviceClient) =>
      deviceClient.rpc('claim_app_session', { p_platform: 'android' });
    // The first device makes this call after the second sign-in. The call must not end the newer session.
    expect((await claimSession(firstDeviceClient)).error).toBeNull();
    // The claim from the newer session is what ends the older one, as the next call from the first
    // device shows.
    expect((await claimSession(secondDeviceClient)).error).toBeNull();

    expect((await claimSession(firstDeviceClient)).error?.message).toBe('session_not_found');
    expect((await firstDeviceClient.auth.getUser()).error?.name).toBe('AuthSessionMissingError');
    const oldSession = { refresh_token: data.session?.refresh_token ?? '' };
    // The refresh token must be dead too, otherwise the first device could get a new access token
    // and carry on.
    expect((await firstDeviceClient.auth.refreshSession(oldSession)).error?.code).toBe('refresh_token_not_found');
    expect((await secondDeviceClient.auth.refreshSession()).error).toBeNull();
  });

  it('is not lost if requests from other users fail while it starts', async () => {
    let areSessionsStarting = true;
    // Each loop sends its next call when the previous one has been answered, until the flag
    // changes. Three loops run side by side, so sign-ins overlap with other requests.
    const sendRefusedRequests = async () => {
      while (areSessionsStarting) await ewaClient.rpc('claim_app_session', { p_platform: 'ios' });
    };
    const refusedRequests = [sendRefusedRequests(), sendRefusedRequests(), sendRefusedRequests()];
    const errors: unknown[] = [];
    for (let index = 0; index < 10; index += 1) {
      // A failed sign-in is recorded instead of thrown. Otherwise the test would leave before it
      // clears the flag, and the loops would keep sending requests during the later tests.
      const user = await testBackend.signIn(`new-${index}@melvora.test`).catch(() => null);
      errors.push(user ? (await user.auth.getUser()).error : 'no session');
    }
    areSessionsStarting = false;
    // Waits for the last call of each loop, so that none is still running when the next test
    // starts.
    await Promise.all(refusedRequests);
    expect(errors).toEqual(Array(10).fill(null));
  });

  it('cannot start with a password that somebody else has set before the user signed up', async () => {
    const attackerCredentials = { email: 'coming@melvora.test', password: 'not-her-own' };
    // The order matters: the password is set first, and the owner of the address signs in
    // afterwards. That sign-in must make the earlier password useless.
    expect((await signedOutClient.auth.signUp(attackerCredentials)).error).toBeNull();
    await testBackend.signIn(attackerCredentials.email);
    expect((await signedOutClient.auth.signInWithPassword(attackerCredentials)).error?.code).toBe(
      'invalid_credentials',
    );
  });

  it('ends when the account is deleted, together with all data about the user', async () => {
    const user = await testBackend.signIn('leaving@melvora.test');
    await user.rpc('activate_program', { p_program_id: 1 });
    const userPhotos = user.storage.from('avatars');
    const photo = new Blob(['x'], { type: 'image/png' });
    // Two files, so that deleting only one of them would be noticed.
    for (const name of ['1.png', '2.png'])
      expect((await userPhotos.upload(`${user.userId}/${name}`, photo)).error).toBeNull();
    expect((await signedOutClient.functions.invoke('delete-account')).error).not.toBeNull();
    expect((await user.functions.invoke('delete-account')).error).toBeNull();
    // The client still holds its old session here. An upload that succeeded now would leave a
    // photo without an account.
    expect((await userPhotos.upload(`${user.userId}/late.png`, photo)).error).not.toBeNull();
    // The service client is not limited to the rows of one user, so an empty result means that the
    // data is gone and not just hidden.
    expect((await testBackend.serviceClient.storage.from('avatars').list(user.userId)).data).toEqual([]);
    expect((await user.auth.getUser()).error?.code).toBe('user_not_found');
    for (const { table, ownerColumn } of PERSONAL_TABLES) {
      expect((await testBackend.serviceClient.from(table).select('*').eq(ownerColumn, user.userId)).data).toEqual([]);
    }
  });

  it('for a demo account starts with a code that is not sent by email', async () => {
    const demoSignIn = (email: string) => signedOutClient.functions.invoke('demo-sign-in', { body: { email } });
    // An ordinary address gets no code in the answer. Otherwise anybody could sign in as that
    // user.
    expect((await demoSignIn('ewa@melvora.test')).data).toEqual({ demo: false });
    const { data } = await demoSignIn('demo@melvora.test');
    expect(testBackend.sentEmails.some((mail) => mail.to === 'demo@melvora.test')).toBe(false);
    const code = { email: 'demo@melvora.test', token: data.code, type: 'email' } as const;
    expect((await signedOutClient.auth.verifyOtp(code)).error).toBeNull();
    // Verifying the code signs this client in. The whole file shares it as the signed-out one, so
    // the session is removed again.
    await signedOutClient.auth.signOut();
  });
});

// Even the service client is refused, so the rule is part of the table. The second insert differs
// only in its capital letter, which shows that nothing else in the address is the problem.
it.each(['demo_accounts', 'marketing_consents'])('%s only accepts email addresses in lower case', async (table) => {
  const insertEmail = (email: string) => testBackend.serviceClient.from(table).insert({ email });
  expect((await insertEmail('Iga@Melvora.test')).error?.code).toBe('23514');
  expect((await insertEmail('iga@melvora.test')).error).toBeNull();
});

it('each newsletter consent and withdrawal stays in a history that users cannot access', async () => {
  for (const body of [{ granted: true, text: 'Tak' }, { granted: false }, { granted: true, text: 'Znowu tak' }]) {
    expect((await ewaClient.functions.invoke('marketing-consent', { body })).error).toBeNull();
  }
  const selectHistory = (client: typeof signedOutClient) =>
    client.from('marketing_consent_history').select('granted, text').eq('email', 'ewa@melvora.test').order('id');
  // The withdrawal was sent without a text, yet its row contains "Tak": it repeats the text of the
  // consent that it withdraws. The second consent adds a row with its own text and leaves the
  // older rows unchanged.
  expect((await selectHistory(testBackend.serviceClient)).data).toEqual([
    { granted: true, text: 'Tak' },
    { granted: false, text: 'Tak' },
    { granted: true, text: 'Znowu tak' },
  ]);
  expect((await selectHistory(ewaClient)).error?.code).toBe('42501');
});

describe('in production', () => {
  const emptyScenario = { p_scenario: { runs: [] } };
  const badgeAward = { p_kind: 'badge', p_id: 1, p_awarded: true, p_unseen: true };
  const endOfLive = { p_training_id: 701, p_ended_at: new Date().toISOString() };

  it('the procedures for testers and administrators refuse all other users, and nobody can load a test scenario', async () => {
    const testerClient = await testBackend.signIn('tester@melvora.test');
    const adminClient = await testBackend.signIn('admin@melvora.test');
    // Outside production, even an ordinary user may call this procedure. The same call by Ewa is
    // refused after the switch below, so the setting makes the difference.
    expect((await ewaClient.rpc('dev_set_award', badgeAward)).error).toBeNull(); // The sample data makes this a staging project.

    // This is not set back, so a test that needs the staging setting must run before this one.
    await testBackend.database.exec(`update settings set environment = 'production'`);
    // An expected undefined means that the call succeeds. For example, end_live_day refuses Ewa
    // and the tester but works for the administrator, while dev_load_scenario refuses all three.
    for (const [procedure, parameters, ...expectedErrors] of [
      // The last three values are the errors for a user, a tester and an administrator.
      ['dev_award_catalog', {}, 'not_allowed', undefined, undefined],
      ['dev_set_award', badgeAward, 'not_allowed', undefined, undefined],
      ['dev_preview_achievements', emptyScenario, 'not_allowed', undefined, undefined],
      ['end_live_day', endOfLive, 'not_allowed', 'not_allowed', undefined],
      ['dev_load_scenario', emptyScenario, 'not_on_staging', 'not_on_staging', 'not_on_staging'],
    ] as const) {
      const errors = [];
      // The calls run one after another in the order of the expected errors, because the results
      // are compared by position.
      for (const user of [ewaClient, testerClient, adminClient]) {
        errors.push((await user.rpc(procedure, parameters)).error?.message);
      }
      // The procedure name is in both lists only so that a failed comparison shows which procedure
      // it is about.
      expect([procedure, ...errors]).toEqual([procedure, ...expectedErrors]);
    }
  });
});
