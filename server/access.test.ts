import { describe, expect, it } from 'vitest';
import { openTestBackend } from './testBackend.ts';

const backend = await openTestBackend();
const ola = await backend.signIn('ola@melvora.test'); // has runs, awards and a profile from the sample data
const ewa = await backend.signIn('ewa@melvora.test');
const { signedOut } = backend;
await ola.from('user_experiments').insert({ user_id: ola.userId, experiment: 'prompt', variant: 'A' });

const PERSONAL = [
  { table: 'profiles', owner: 'id', policy: 'own_read' },
  { table: 'user_preferences', owner: 'user_id', policy: 'own_read' },
  { table: 'user_experiments', owner: 'user_id', policy: 'own_read' },
  { table: 'program_runs', owner: 'user_id', policy: 'own_read' },
  { table: 'user_awards', owner: 'user_id', policy: 'own_read' },
];

describe('what is hers', () => {
  it.each(PERSONAL)('$table: she reads her rows, nobody else does', async ({ table, owner, policy }) => {
    const rowsFor = async (reader: typeof signedOut) =>
      (await reader.from(table).select('*').eq(owner, ola.userId)).data?.length ?? 0;
    expect(await rowsFor(ola)).toBeGreaterThan(0);
    expect(await rowsFor(ewa)).toBe(0);
    expect((await signedOut.from(table).select('*')).error?.code).toBe('42501');

    // with the rule opened Ewa does read them, so the check above can fail
    await backend.database.exec(`alter policy ${policy} on ${table} using (true)`);
    expect(await rowsFor(ewa)).toBeGreaterThan(0);
    await backend.database.exec(`alter policy ${policy} on ${table} using (${owner} = (select auth.uid()))`);
    expect(await rowsFor(ewa)).toBe(0);
  });

  it('stays unread through the views', async () => {
    for (const view of ['v_active_programs', 'user_rewards']) {
      expect((await ola.from(view).select('*')).data?.length).toBeGreaterThan(0);
      expect((await ewa.from(view).select('*')).data).toEqual([]);
      expect((await signedOut.from(view).select('*')).error?.code).toBe('42501');
    }
  });

  it('cannot be changed by somebody else', async () => {
    const changed = await ewa.from('profiles').update({ first_name: 'Ewa' }).eq('id', ola.userId).select('id');
    expect(changed.data).toEqual([]);
    const planted = { user_id: ola.userId, experiment: 'other', variant: 'B' };
    expect((await ewa.from('user_experiments').insert(planted)).error?.code).toBe('42501');
    expect((await signedOut.from('user_experiments').insert(planted)).error?.code).toBe('42501');
    expect((await ola.from('user_experiments').insert(planted)).error).toBeNull();

    const { data: runs } = await ola.from('program_runs').select('id').is('completed_at', null);
    const run = runs?.[0]?.id;
    for (const procedure of ['deactivate_program', 'reset_active_program']) {
      expect((await ewa.rpc(procedure, { p_active_program_id: run })).error?.message).toBe('active_program_not_found');
      expect((await signedOut.rpc(procedure, { p_active_program_id: run })).error?.code).toBe('42501');
    }
  });

  it('holds columns that she cannot set herself either', async () => {
    const she = ola.from('profiles');
    expect((await she.update({ first_name: 'Ola' }).eq('id', ola.userId)).error).toBeNull();
    expect((await she.update({ created_at: '2020-01-01' }).eq('id', ola.userId)).error?.code).toBe('42501');
    const award = { user_id: ola.userId, kind: 'badge', target_id: 5 };
    expect((await ola.from('user_awards').insert(award)).error?.code).toBe('42501');
  });

  it('has an end, so that nobody fills the database for all', async () => {
    const long = 'x'.repeat(10_000);
    const writes = [
      ola.from('profiles').update({ first_name: long }).eq('id', ola.userId),
      ola
        .from('user_preferences')
        .update({ goals: [long] })
        .eq('user_id', ola.userId),
      ola.rpc('record_consent', { p_kind: 'terms', p_document_version: '1', p_text: long, p_platform: 'android' }),
    ];
    for (const { error } of await Promise.all(writes)) expect(error?.code).toBe('23514');

    const rows = Array.from({ length: 1001 }, (_, n) => ({ user_id: ola.userId, experiment: `${n}`, variant: 'A' }));
    expect((await ola.from('user_experiments').insert(rows)).error?.message).toBe('too_many_rows');

    const left = `insert into program_runs (user_id, program_id, deactivated_at)
      select '${ewa.userId}', 1, now() from generate_series(1, 1001)`;
    await expect(backend.database.exec(left)).rejects.toThrow('too_many_rows');
  });

  it('includes the folder with her photos', async () => {
    const photo = new Blob(['x'], { type: 'image/png' });
    const name = `${ola.userId}/1.png`;
    expect((await ola.storage.from('avatars').upload(name, photo)).error).toBeNull();
    expect((await ola.storage.from('avatars').upload(name, photo)).error).toMatchObject({ statusCode: '409' });
    expect((await ewa.storage.from('avatars').upload(`${ola.userId}/2.png`, photo)).error).not.toBeNull();
    await ewa.storage.from('avatars').remove([name]);

    const listFor = async (reader: typeof signedOut) =>
      ((await reader.storage.from('avatars').list(ola.userId)).data ?? []).map((file) => file.name);
    expect(await listFor(ola)).toEqual(['1.png']);
    expect(await listFor(ewa)).toEqual([]);
    expect(await listFor(signedOut)).toEqual([]);
  });
});

describe('what costs something', () => {
  it('keeps the page of a reward for its holder', async () => {
    expect((await ola.from('rewards').select('title, url')).error?.code).toBe('42501');
    expect((await ola.rpc('claimed_reward', { p_reward_id: 2 })).data).toHaveLength(1);
    expect((await ewa.rpc('claimed_reward', { p_reward_id: 2 })).data).toEqual([]);
  });

  it('hides a secret badge until it is earned', async () => {
    const { data } = await ewa.rpc('my_achievements');
    const secret = data.find((badge: { id: number }) => badge.id === 17);
    expect(secret).toMatchObject({ visibility: 'secret', title: null, description: null, image_url: null, tier: null });
  });

  it('gives films of a withdrawn plan only to those who started it', async () => {
    const films = async (reader: typeof signedOut) =>
      (await reader.functions.invoke('sign-video-url', { body: { exerciseIds: [1012, 9012] } })).data?.videos;
    expect(Object.keys(await films(ola))).toEqual(['1012', '9012']);
    expect(Object.keys(await films(ewa))).toEqual(['1012']);
    expect(await films(signedOut)).toBeUndefined();
  });
});

// Each row is a leak that rules for single tables do not show.
const LEAKS = `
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

it('has no leak in the schema, and would find one of each kind', async () => {
  const leaks = async () => (await backend.database.query<{ leak: string }>(LEAKS)).rows.map((row) => row.leak);
  expect(await leaks()).toEqual([]);

  await backend.database.exec(`
    begin;
    create table planted (id int);
    create view planted_view as select * from profiles;
    grant select on planted_view to anon;
    create function planted_call() returns int language sql security definer as 'select 1';
    grant execute on function planted_call to anon;
    create policy planted_rule on user_awards for insert with check (true);
  `);
  expect(await leaks()).toEqual([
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
  it('ends when she signs in on another phone', async () => {
    const oldPhone = await backend.signIn('iza@melvora.test');
    const newPhone = await backend.signIn('iza@melvora.test');
    const { data } = await oldPhone.auth.getSession();
    const claim = (phone: typeof oldPhone) => phone.rpc('claim_app_session', { p_platform: 'android' });
    // The word of the old one came late: the new one stays.
    expect((await claim(oldPhone)).error).toBeNull();
    expect((await claim(newPhone)).error).toBeNull();

    expect((await claim(oldPhone)).error?.message).toBe('session_not_found');
    expect((await oldPhone.auth.getUser()).error?.name).toBe('AuthSessionMissingError');
    const refresh = { refresh_token: data.session?.refresh_token ?? '' };
    expect((await oldPhone.auth.refreshSession(refresh)).error?.code).toBe('refresh_token_not_found');
    expect((await newPhone.auth.refreshSession()).error).toBeNull();
  });

  it('stays when others are refused something while it begins', async () => {
    let beginning = true;
    const refuse = async () => {
      while (beginning) await ewa.rpc('claim_app_session', { p_platform: 'ios' });
    };
    const refusals = [refuse(), refuse(), refuse()];
    const problems: unknown[] = [];
    for (let place = 0; place < 10; place += 1) {
      const her = await backend.signIn(`new-${place}@melvora.test`).catch(() => null);
      problems.push(her ? (await her.auth.getUser()).error : 'no session');
    }
    beginning = false;
    await Promise.all(refusals);
    expect(problems).toEqual(Array(10).fill(null));
  });

  it('never begins with a password that somebody chose for her address before she came', async () => {
    const chosen = { email: 'coming@melvora.test', password: 'not-her-own' };
    expect((await signedOut.auth.signUp(chosen)).error).toBeNull();
    await backend.signIn(chosen.email);
    expect((await signedOut.auth.signInWithPassword(chosen)).error?.code).toBe('invalid_credentials');
  });

  it('ends with the account, which takes everything along', async () => {
    const her = await backend.signIn('leaving@melvora.test');
    await her.rpc('activate_program', { p_program_id: 1 });
    const photos = her.storage.from('avatars');
    const photo = new Blob(['x'], { type: 'image/png' });
    for (const name of ['1.png', '2.png'])
      expect((await photos.upload(`${her.userId}/${name}`, photo)).error).toBeNull();
    expect((await signedOut.functions.invoke('delete-account')).error).not.toBeNull();
    expect((await her.functions.invoke('delete-account')).error).toBeNull();
    expect((await photos.upload(`${her.userId}/late.png`, photo)).error).not.toBeNull();
    expect((await backend.service.storage.from('avatars').list(her.userId)).data).toEqual([]);
    expect((await her.auth.getUser()).error?.code).toBe('user_not_found');
    for (const { table, owner } of PERSONAL) {
      expect((await backend.service.from(table).select('*').eq(owner, her.userId)).data).toEqual([]);
    }
  });

  it('of a reviewer begins with a code that no mail carries', async () => {
    const demo = (email: string) => signedOut.functions.invoke('demo-sign-in', { body: { email } });
    expect((await demo('ewa@melvora.test')).data).toEqual({ demo: false });
    const { data } = await demo('demo@melvora.test');
    expect(backend.mails.some((mail) => mail.to === 'demo@melvora.test')).toBe(false);
    const code = { email: 'demo@melvora.test', token: data.code, type: 'email' } as const;
    expect((await signedOut.auth.verifyOtp(code)).error).toBeNull();
    await signedOut.auth.signOut();
  });
});

it.each(['demo_accounts', 'marketing_consents'])('%s takes addresses only as accounts have them', async (table) => {
  const insert = (email: string) => backend.service.from(table).insert({ email });
  expect((await insert('Iga@Melvora.test')).error?.code).toBe('23514');
  expect((await insert('iga@melvora.test')).error).toBeNull();
});

describe('in production', () => {
  const scenario = { p_scenario: { runs: [] } };
  const award = { p_kind: 'badge', p_id: 1, p_awarded: true, p_unseen: true };

  it('the test tools refuse customers, and nobody loads scenarios', async () => {
    const tester = await backend.signIn('tester@melvora.test');
    expect((await ewa.rpc('dev_set_award', award)).error).toBeNull(); // on staging

    await backend.database.exec(`update settings set environment = 'production'`);
    for (const [procedure, parameters] of [
      ['dev_award_catalog', {}],
      ['dev_set_award', award],
      ['dev_preview_achievements', scenario],
    ] as const) {
      expect((await ewa.rpc(procedure, parameters)).error?.message).toBe('not_allowed');
      expect((await tester.rpc(procedure, parameters)).error).toBeNull();
    }
    for (const her of [ewa, tester]) {
      expect((await her.rpc('dev_load_scenario', scenario)).error?.message).toBe('not_on_staging');
    }
  });
});
