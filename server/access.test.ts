import { describe, expect, it } from 'vitest';
import { openTestBackend } from './testBackend.ts';

const backend = await openTestBackend();
const ola = await backend.signIn('ola@melvora.test'); // The sample data has plan runs, awards and a profile for Ola.
const ewa = await backend.signIn('ewa@melvora.test');
const { signedOutClient } = backend;
await ola.from('user_experiments').insert({ user_id: ola.userId, experiment: 'prompt', variant: 'A' });

const PERSONAL_TABLES = [
  { table: 'profiles', owner: 'id', policy: 'own_read' },
  { table: 'user_preferences', owner: 'user_id', policy: 'own_read' },
  { table: 'user_experiments', owner: 'user_id', policy: 'own_read' },
  { table: 'program_runs', owner: 'user_id', policy: 'own_read' },
  { table: 'user_awards', owner: 'user_id', policy: 'own_read' },
];

describe('personal data', () => {
  it.each(PERSONAL_TABLES)('$table: users can read only their own rows', async ({ table, owner, policy }) => {
    const countRowsFor = async (reader: typeof signedOutClient) =>
      (await reader.from(table).select('*').eq(owner, ola.userId)).data?.length ?? 0;
    expect(await countRowsFor(ola)).toBeGreaterThan(0);
    expect(await countRowsFor(ewa)).toBe(0);
    expect((await signedOutClient.from(table).select('*')).error?.code).toBe('42501');

    // Proves that the check above can fail: with an open policy, Ewa can read these rows.
    await backend.database.exec(`alter policy ${policy} on ${table} using (true)`);
    expect(await countRowsFor(ewa)).toBeGreaterThan(0);
    await backend.database.exec(`alter policy ${policy} on ${table} using (${owner} = (select auth.uid()))`);
    expect(await countRowsFor(ewa)).toBe(0);
  });

  it('cannot be read by other users through the views', async () => {
    for (const view of ['v_active_programs', 'user_rewards']) {
      expect((await ola.from(view).select('*')).data?.length).toBeGreaterThan(0);
      expect((await ewa.from(view).select('*')).data).toEqual([]);
      expect((await signedOutClient.from(view).select('*')).error?.code).toBe('42501');
    }
  });

  it('cannot be changed by other users', async () => {
    const response = await ewa.from('profiles').update({ first_name: 'Ewa' }).eq('id', ola.userId).select('id');
    expect(response.data).toEqual([]);
    const olaRow = { user_id: ola.userId, experiment: 'other', variant: 'B' };
    expect((await ewa.from('user_experiments').insert(olaRow)).error?.code).toBe('42501');
    expect((await signedOutClient.from('user_experiments').insert(olaRow)).error?.code).toBe('42501');
    expect((await ola.from('user_experiments').insert(olaRow)).error).toBeNull();

    const { data: runs } = await ola.from('program_runs').select('id').is('completed_at', null);
    const runId = runs?.[0]?.id;
    for (const procedure of ['deactivate_program', 'reset_active_program']) {
      expect((await ewa.rpc(procedure, { p_active_program_id: runId })).error?.message).toBe(
        'active_program_not_found',
      );
      expect((await signedOutClient.rpc(procedure, { p_active_program_id: runId })).error?.code).toBe('42501');
    }
  });

  it('has columns that not even its owner can change', async () => {
    const profiles = ola.from('profiles');
    expect((await profiles.update({ first_name: 'Ola' }).eq('id', ola.userId)).error).toBeNull();
    expect((await profiles.update({ created_at: '2020-01-01' }).eq('id', ola.userId)).error?.code).toBe('42501');
    const award = { user_id: ola.userId, kind: 'badge', target_id: 5 };
    expect((await ola.from('user_awards').insert(award)).error?.code).toBe('42501');
  });

  it('has a maximum size, so that one user cannot fill the database', async () => {
    const longText = 'x'.repeat(10_000);
    const writes = [
      ola.from('profiles').update({ first_name: longText }).eq('id', ola.userId),
      ola
        .from('user_preferences')
        .update({ goals: [longText] })
        .eq('user_id', ola.userId),
      ola.rpc('record_consent', { p_kind: 'terms', p_document_version: '1', p_text: longText, p_platform: 'android' }),
    ];
    for (const { error } of await Promise.all(writes)) expect(error?.code).toBe('23514');

    const rows = Array.from({ length: 1001 }, (_, n) => ({ user_id: ola.userId, experiment: `${n}`, variant: 'A' }));
    expect((await ola.from('user_experiments').insert(rows)).error?.message).toBe('too_many_rows');

    const insertManyRuns = `insert into program_runs (user_id, program_id, deactivated_at)
      select '${ewa.userId}', 1, now() from generate_series(1, 1001)`;
    await expect(backend.database.exec(insertManyRuns)).rejects.toThrow('too_many_rows');
  });

  it('includes photos: only their owner can list, add and remove them', async () => {
    const photo = new Blob(['x'], { type: 'image/png' });
    const name = `${ola.userId}/1.png`;
    expect((await ola.storage.from('avatars').upload(name, photo)).error).toBeNull();
    expect((await ola.storage.from('avatars').upload(name, photo)).error).toMatchObject({ statusCode: '409' });
    expect((await ewa.storage.from('avatars').upload(`${ola.userId}/2.png`, photo)).error).not.toBeNull();
    await ewa.storage.from('avatars').remove([name]);

    const listPhotosFor = async (reader: typeof signedOutClient) =>
      ((await reader.storage.from('avatars').list(ola.userId)).data ?? []).map((file) => file.name);
    expect(await listPhotosFor(ola)).toEqual(['1.png']);
    expect(await listPhotosFor(ewa)).toEqual([]);
    expect(await listPhotosFor(signedOutClient)).toEqual([]);
  });
});

describe('restricted content', () => {
  it('returns the page of a reward only to users who have the reward', async () => {
    expect((await ola.from('rewards').select('title, url')).error?.code).toBe('42501');
    expect((await ola.rpc('claimed_reward', { p_reward_id: 2 })).data).toHaveLength(1);
    expect((await ewa.rpc('claimed_reward', { p_reward_id: 2 })).data).toEqual([]);
  });

  it('hides a secret badge until it is earned', async () => {
    const { data } = await ewa.rpc('my_achievements');
    const secret = data.find((badge: { id: number }) => badge.id === 17);
    expect(secret).toMatchObject({ visibility: 'secret', title: null, description: null, image_url: null, tier: null });
  });

  it('returns the videos of an unpublished plan only to users who have started the plan', async () => {
    const fetchVideos = async (reader: typeof signedOutClient) =>
      (await reader.functions.invoke('sign-video-url', { body: { exerciseIds: [1012, 9012] } })).data?.videos;
    expect(Object.keys(await fetchVideos(ola))).toEqual(['1012', '9012']);
    expect(Object.keys(await fetchVideos(ewa))).toEqual(['1012']);
    expect(await fetchVideos(signedOutClient)).toBeUndefined();
  });
});

// Finds security mistakes in the schema that the tests of single tables would not notice. Each row is one mistake.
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
  select 'definer without search_path', proname from pg_proc
    where pronamespace = 'public'::regnamespace and prosecdef
      and coalesce(array_to_string(proconfig, ','), '') !~ 'search_path'
  union all
  select 'write rule always true', tablename || ': ' || policyname from pg_policies
    where schemaname in ('public', 'storage') and cmd <> 'SELECT' and 'true' in (qual, with_check)`;

it('the schema has no security mistakes, and the query finds each kind of mistake', async () => {
  const findMistakes = async () =>
    (await backend.database.query<{ leak: string }>(SECURITY_MISTAKES_SQL)).rows.map((row) => row.leak);
  expect(await findMistakes()).toEqual([]);

  await backend.database.exec(`
    begin;
    create table planted (id int);
    create view planted_view as select * from profiles;
    grant select on planted_view to anon;
    create function planted_call() returns int language sql security definer as 'select 1';
    grant execute on function planted_call to anon;
    create policy planted_rule on user_awards for insert with check (true);
  `);
  expect(await findMistakes()).toEqual([
    'no row security',
    'view with owner rights',
    'open to signed out',
    'definer open to signed out',
    'definer without search_path',
    'write rule always true',
  ]);
  await backend.database.exec('rollback');
});

describe('a session', () => {
  it('ends when the user signs in on another phone', async () => {
    const oldPhone = await backend.signIn('iza@melvora.test');
    const newPhone = await backend.signIn('iza@melvora.test');
    const { data } = await oldPhone.auth.getSession();
    const claimSession = (phone: typeof oldPhone) => phone.rpc('claim_app_session', { p_platform: 'android' });
    // The call of the old phone comes after the new sign-in. It must not end the newer session.
    expect((await claimSession(oldPhone)).error).toBeNull();
    expect((await claimSession(newPhone)).error).toBeNull();

    expect((await claimSession(oldPhone)).error?.message).toBe('session_not_found');
    expect((await oldPhone.auth.getUser()).error?.name).toBe('AuthSessionMissingError');
    const oldSession = { refresh_token: data.session?.refresh_token ?? '' };
    expect((await oldPhone.auth.refreshSession(oldSession)).error?.code).toBe('refresh_token_not_found');
    expect((await newPhone.auth.refreshSession()).error).toBeNull();
  });

  it('is not lost when requests of other users fail while it begins', async () => {
    let areSessionsStarting = true;
    const sendRefusedRequests = async () => {
      while (areSessionsStarting) await ewa.rpc('claim_app_session', { p_platform: 'ios' });
    };
    const refusedRequests = [sendRefusedRequests(), sendRefusedRequests(), sendRefusedRequests()];
    const errors: unknown[] = [];
    for (let index = 0; index < 10; index += 1) {
      const user = await backend.signIn(`new-${index}@melvora.test`).catch(() => null);
      errors.push(user ? (await user.auth.getUser()).error : 'no session');
    }
    areSessionsStarting = false;
    await Promise.all(refusedRequests);
    expect(errors).toEqual(Array(10).fill(null));
  });

  it('cannot begin with a password that somebody else has set before the user signs up', async () => {
    const credentials = { email: 'coming@melvora.test', password: 'not-her-own' };
    expect((await signedOutClient.auth.signUp(credentials)).error).toBeNull();
    await backend.signIn(credentials.email);
    expect((await signedOutClient.auth.signInWithPassword(credentials)).error?.code).toBe('invalid_credentials');
  });

  it('ends when the account is deleted, and all data of the user is deleted, too', async () => {
    const user = await backend.signIn('leaving@melvora.test');
    await user.rpc('activate_program', { p_program_id: 1 });
    const photos = user.storage.from('avatars');
    const photo = new Blob(['x'], { type: 'image/png' });
    for (const name of ['1.png', '2.png'])
      expect((await photos.upload(`${user.userId}/${name}`, photo)).error).toBeNull();
    expect((await signedOutClient.functions.invoke('delete-account')).error).not.toBeNull();
    expect((await user.functions.invoke('delete-account')).error).toBeNull();
    expect((await photos.upload(`${user.userId}/late.png`, photo)).error).not.toBeNull();
    expect((await backend.serviceClient.storage.from('avatars').list(user.userId)).data).toEqual([]);
    expect((await user.auth.getUser()).error?.code).toBe('user_not_found');
    for (const { table, owner } of PERSONAL_TABLES) {
      expect((await backend.serviceClient.from(table).select('*').eq(owner, user.userId)).data).toEqual([]);
    }
  });

  it('of a demo account begins with a code that is not sent by email', async () => {
    const demoSignIn = (email: string) => signedOutClient.functions.invoke('demo-sign-in', { body: { email } });
    expect((await demoSignIn('ewa@melvora.test')).data).toEqual({ demo: false });
    const { data } = await demoSignIn('demo@melvora.test');
    expect(backend.mails.some((mail) => mail.to === 'demo@melvora.test')).toBe(false);
    const code = { email: 'demo@melvora.test', token: data.code, type: 'email' } as const;
    expect((await signedOutClient.auth.verifyOtp(code)).error).toBeNull();
    await signedOutClient.auth.signOut();
  });
});

it.each(['demo_accounts', 'marketing_consents'])('%s accepts email addresses only in lower case', async (table) => {
  const insert = (email: string) => backend.serviceClient.from(table).insert({ email });
  expect((await insert('Iga@Melvora.test')).error?.code).toBe('23514');
  expect((await insert('iga@melvora.test')).error).toBeNull();
});

describe('in production', () => {
  const scenario = { p_scenario: { runs: [] } };
  const award = { p_kind: 'badge', p_id: 1, p_awarded: true, p_unseen: true };

  it('only staff can use the tester tools, and nobody can load a test scenario', async () => {
    const tester = await backend.signIn('tester@melvora.test');
    expect((await ewa.rpc('dev_set_award', award)).error).toBeNull(); // The sample data makes this a staging project.

    await backend.database.exec(`update settings set environment = 'production'`);
    for (const [procedure, parameters] of [
      ['dev_award_catalog', {}],
      ['dev_set_award', award],
      ['dev_preview_achievements', scenario],
    ] as const) {
      expect((await ewa.rpc(procedure, parameters)).error?.message).toBe('not_allowed');
      expect((await tester.rpc(procedure, parameters)).error).toBeNull();
    }
    for (const user of [ewa, tester]) {
      expect((await user.rpc('dev_load_scenario', scenario)).error?.message).toBe('not_on_staging');
    }
  });
});
