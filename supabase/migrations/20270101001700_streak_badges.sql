-- The badges for streaks follow the flame in the app, which counts planned days of rest, too.

create function private.warsaw_day(at timestamptz) returns date language sql immutable as $$
  select (at at time zone 'Europe/Warsaw')::date
$$;

-- The days on which she kept to her plans: she trained, or a plan was under way and none asked for a training.
-- The app counts them in src/features/progress/model/streak.ts; streaks.test.ts holds both together.
create function private.kept_days(of_user uuid) returns datemultirange language sql stable as $$
  with run as (
    select r.id, r.program_id, p.kind, count(t.id) as trainings,
      private.warsaw_day(r.activated_at) as first_day,
      coalesce(private.warsaw_day(coalesce(r.deactivated_at, r.completed_at)), 'infinity') as last_day,
      -- what is left of a challenge after its last date gives no days of rest
      coalesce(max(private.warsaw_day(t.starts_at)) filter (where p.kind = 'challenge') + 1, 'infinity') as rest_ends
    from public.program_runs r
      left join public.programs p on p.id = r.program_id
      left join public.trainings t on t.program_id = p.id
    where r.user_id = of_user
    group by r.id, p.kind
  ),
  done as (
    select run.*, c.training_id, private.warsaw_day(c.completed_at) as day
    from run join public.training_completions c on c.run_id = run.id
  ),
  -- of two trainings on one day the later one in the plan decides about the rest
  step as (
    select distinct on (done.id, day) done.id, day,
      case when count(*) over (partition by done.id order by day) < trainings then day + t.rest_days_after + 1
        else 'infinity' end as due_from
    from done join public.trainings t on t.id = done.training_id and t.program_id = done.program_id
    where kind = 'standard'
    order by done.id, day, t.order_index desc
  ),
  due (id, first_day, next_done) as (
    select id, first_day, (select min(day) from step where step.id = run.id)
    from run where kind = 'standard' and trainings > 0
    union all
    select id, due_from, lead(day) over (partition by id order by day) from step
    union all
    select run.id, private.warsaw_day(t.starts_at), private.warsaw_day(t.starts_at) + 1
    from run join public.trainings t on t.program_id = run.program_id
    where kind = 'challenge' and t.starts_at is not null
      and not exists (
        select from done
        where done.id = run.id and done.training_id = t.id and done.day < private.warsaw_day(t.starts_at)
      )
  )
  select
    coalesce((select range_agg(daterange(first_day, greatest(first_day, least(last_day, rest_ends)))) from run), '{}')
    - coalesce((
      select range_agg(
        daterange(due.first_day, greatest(due.first_day, coalesce(next_done, 'infinity')))
        * daterange(run.first_day, greatest(run.first_day, last_day))
      )
      from due join run using (id)
    ), '{}')
    + coalesce((select range_agg(daterange(day, day + 1)) from done), '{}')
$$;

-- A streak begins with a training, never with a day of rest.
create function private.streak_badges(of_user uuid) returns table (slug text, at timestamptz) language sql stable as $$
  with trained as (
    select private.warsaw_day(c.completed_at) as day, min(c.completed_at) as at
    from public.training_completions c join public.program_runs r on r.id = c.run_id
    where r.user_id = of_user
    group by 1
  ),
  streak as (
    select kept, min(day) as first_day
    from unnest(private.kept_days(of_user)) kept join trained on kept @> day
    group by kept
  )
  select 'seria-' || length, coalesce(trained.at, reached::timestamp at time zone 'Europe/Warsaw')
  from streak
    cross join unnest(array[3, 7, 30, 100]) length
    cross join lateral (select first_day + length - 1 as reached) goal
    left join trained on trained.day = reached
  where kept @> reached and reached <= private.warsaw_day(now())
$$;

-- Every badge she has earned by now, and since when. Days and hours are those of Warsaw.
create or replace function private.earned_badges(of_user uuid) returns table (slug text, at timestamptz)
language sql stable as $$
  with done as (
    select
      c.completed_at as at,
      c.completed_at at time zone 'Europe/Warsaw' as local,
      t.day_type,
      row_number() over (order by c.completed_at, c.training_id) as number
    from public.training_completions c
      join public.program_runs r on r.id = c.run_id
      left join public.trainings t on t.id = c.training_id
    where r.user_id = of_user
  ),
  days as (
    select local::date as day, min(at) as at, local::date - lag(local::date) over (order by local::date) as gap
    from done group by local::date
  ),
  finished as (
    select r.completed_at as at, p.kind, row_number() over (partition by p.kind order by r.completed_at) as number
    from public.program_runs r join public.programs p on p.id = r.program_id
    where r.user_id = of_user and r.completed_at is not null
  ),
  earned as (
    select 'pierwszy-trening' as slug, at from done where number = 1
    union all select 'treningi-' || number, at from done where number in (10, 50, 100)
    union all select slug, at from private.streak_badges(of_user)
    union all select 'plan-ukonczony', at from finished where kind = 'standard' and number = 1
    union all select 'trzy-plany', at from finished where kind = 'standard' and number = 3
    union all select 'wyzwanie-ukonczone', at from finished where kind = 'challenge' and number = 1
    union all select 'live', at from done where day_type = 'live'
    union all select 'powrot', at from days where gap >= 14
    union all select 'ranny-ptaszek', at from done where local::time < '07:00'
    union all select 'nocna-zmiana', at from done where local::time >= '22:00'
    union all select 'nowy-rok', at from done where to_char(local, 'MM-DD') = '01-01'
    union all select 'weekend', at from days where gap = 1 and extract(isodow from day) = 7
    union all
      select 'rok-z-melvora', created_at + interval '1 year' from auth.users
      where id = of_user and created_at + interval '1 year' <= now()
  )
  select slug, min(at) from earned group by slug
$$;
