-- The sample accounts for the local backend. To reset the accounts, run this file again. In the local backend, an
-- account only needs an email address. In a hosted project, users must create their accounts by signing up.

insert into auth.users (id, email, created_at) values
  ('00000000-0000-4000-8000-000000000001', 'ola@melvora.test', now() - interval '400 days'),
  ('00000000-0000-4000-8000-000000000002', 'tester@melvora.test', now() - interval '30 days'),
  ('00000000-0000-4000-8000-000000000003', 'admin@melvora.test', now() - interval '30 days'),
  ('00000000-0000-4000-8000-000000000004', 'demo@melvora.test', now() - interval '30 days')
on conflict (id) do nothing;

insert into staff_roles (user_id, role) values
  ('00000000-0000-4000-8000-000000000002', 'tester'),
  ('00000000-0000-4000-8000-000000000003', 'admin')
on conflict do nothing;

update profiles set first_name = name, last_name = family, has_completed_onboarding = true
from (values
  ('00000000-0000-4000-8000-000000000001'::uuid, 'Ola', 'Wrona'),
  ('00000000-0000-4000-8000-000000000002', 'Teresa', 'Próbna'),
  ('00000000-0000-4000-8000-000000000003', 'Ada', 'Minkowska'),
  ('00000000-0000-4000-8000-000000000004', 'Dominika', 'Pokaz')
) as person (id, name, family)
where profiles.id = person.id;

-- Ola has finished one plan, is in the middle of two others, and is taking part in the challenge.
do $$
declare
  ola uuid := '00000000-0000-4000-8000-000000000001';
  today date := (now() at time zone 'Europe/Warsaw')::date;
begin
  perform private.load_scenario(ola, (
    with done (program_id, training_id, days_ago) as (
      values (6, 601, 20), (6, 602, 19), (2, 201, 5), (2, 202, 3), (2, 203, 2), (7, 701, 1), (9, 901, 1)
    ),
    at as (
      select program_id, training_id, days_ago, (today - days_ago + time '20:15') at time zone 'Europe/Warsaw' as done_at
      from done
    )
    select jsonb_build_object('runs', jsonb_agg(run)) from (
      select
        program_id,
        (today - max(days_ago) + time '08:00') at time zone 'Europe/Warsaw' as activated_at,
        case when program_id = 6 then max(done_at) end as completed_at,
        jsonb_agg(jsonb_build_object('training_id', training_id, 'completed_at', done_at)) as completions
      from at group by program_id
    ) run
  ));
  -- When Ola opens the app, it shows these two badges as new.
  update user_awards set seen_at = null
    where user_id = ola and kind = 'badge'
      and target_id in (select id from badges where slug in ('live', 'seria-3'));
end $$;
