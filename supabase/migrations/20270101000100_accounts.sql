-- Functions for internal use. The API does not expose this schema.
create schema private;

create table settings (
  only_row boolean primary key default true check (only_row),
  environment text not null default 'production' check (environment in ('staging', 'production'))
);
alter table settings enable row level security;
insert into settings default values;

create table staff_roles (
  user_id uuid primary key references auth.users on delete cascade,
  role text not null check (role in ('admin', 'tester'))
);
alter table staff_roles enable row level security;

-- App store reviewers sign in with these email addresses, and get their sign-in code without an email. The addresses
-- must be in lower case, because the addresses in `auth.users` are also in lower case.
create table demo_accounts (email text primary key check (email = lower(trim(email))));
alter table demo_accounts enable row level security;

-- Limits how much data a user can save. Otherwise a single user could fill the database, and nobody could save anything
-- any more. This function allows each user up to 1,000 rows in a table. The checks in the tables below allow up to
-- 10,000 characters in a row.
create function private.refuse_endless() returns trigger language plpgsql as $$
declare
  has_many boolean;
begin
  execute format('select count(*) >= 1000 from public.%I where user_id = $1', tg_table_name)
    into has_many using new.user_id;
  if has_many then
    raise exception 'too_many_rows';
  end if;
  return new;
end $$;

create table profiles (
  id uuid primary key references auth.users on delete cascade,
  first_name text,
  last_name text,
  avatar_url text,
  birth_date date,
  gender text check (gender in ('female', 'male', 'other')),
  birth_year int,
  height_cm numeric(4, 1),
  weight_kg numeric(4, 1),
  has_completed_onboarding boolean not null default false,
  created_at timestamptz not null default now(),
  check (length(profiles::text) <= 10000)
);
alter table profiles enable row level security;
create policy own_read on profiles for select to authenticated using (id = (select auth.uid()));
create policy own_change on profiles for update to authenticated
  using (id = (select auth.uid())) with check (id = (select auth.uid()));

create table user_preferences (
  user_id uuid primary key references auth.users on delete cascade,
  fitness_level text,
  goals text[],
  workout_days_per_week int,
  preferred_workout_duration int,
  equipment text[],
  work_type text,
  check (length(user_preferences::text) <= 10000)
);
alter table user_preferences enable row level security;
create policy own_read on user_preferences for select to authenticated using (user_id = (select auth.uid()));
create policy own_change on user_preferences for update to authenticated
  using (user_id = (select auth.uid())) with check (user_id = (select auth.uid()));

-- The app can update rows in these two tables, but can't insert them. So the rows are created together with the
-- account.
create function private.create_account_rows() returns trigger
language plpgsql security definer set search_path = public as $$
begin
  insert into profiles (id, created_at) values (new.id, coalesce(new.created_at, now()));
  insert into user_preferences (user_id) values (new.id);
  return new;
end $$;
create trigger create_account_rows after insert on auth.users
  for each row execute function private.create_account_rows();
-- Some users might have signed up before this migration runs.
insert into profiles (id, created_at) select id, coalesce(created_at, now()) from auth.users;
insert into user_preferences (user_id) select id from auth.users;

-- Deletes all passwords, because users only sign in with a code. Otherwise an attacker could sign up with another
-- person's email address and a password. Once that person has confirmed the address, the attacker could sign in to
-- their account with the password.
create function private.drop_password() returns trigger language plpgsql as $$
begin
  new.encrypted_password := '';
  return new;
end $$;
create trigger drop_password before insert or update of encrypted_password on auth.users
  for each row execute function private.drop_password();

-- Results of A/B tests. Each row contains the variant that was assigned to a user, and how the user has reacted to it.
create table user_experiments (
  user_id uuid not null references auth.users on delete cascade,
  experiment text not null,
  variant text not null check (variant in ('A', 'B', 'C', 'D')),
  created_at timestamptz not null default now(),
  shown_at timestamptz,
  shown_trigger text,
  platform text,
  os_version text,
  soft_ask_result text,
  outcome text,
  os_result text,
  seen_at timestamptz,
  converted_at timestamptz,
  reask_count int not null default 0,
  reasked_at timestamptz,
  primary key (user_id, experiment),
  check (length(user_experiments::text) <= 10000)
);
create trigger refuse_endless before insert on user_experiments
  for each row execute function private.refuse_endless();
alter table user_experiments enable row level security;
create policy own_read on user_experiments for select to authenticated using (user_id = (select auth.uid()));
create policy own_new on user_experiments for insert to authenticated with check (user_id = (select auth.uid()));
create policy own_change on user_experiments for update to authenticated
  using (user_id = (select auth.uid())) with check (user_id = (select auth.uid()));
