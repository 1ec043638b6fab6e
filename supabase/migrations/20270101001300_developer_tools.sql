-- Procedures for the tester tools in the app. In production, only testers and administrators can use them. On staging,
-- all users can. The app only shows the tools in some builds, but the procedures check the rights of the user
-- themselves.

create function private.may_use_tools() returns boolean language sql stable security definer set search_path = public as $$
  select my_staff_role() is not null or (select environment = 'staging' from settings)
$$;

create function dev_award_catalog() returns table (
  kind text, id bigint, slug text, title text, image_url text, visibility text, tier smallint, published boolean,
  awarded_at timestamptz, seen_at timestamptz
)
language plpgsql stable security definer set search_path = public as $$
declare
  me uuid := private.me();
begin
  if not private.may_use_tools() then
    raise exception 'not_allowed';
  end if;
  return query
    select a.kind, a.id, a.slug, a.title, a.image_url, a.visibility, a.tier, a.published, held.awarded_at, held.seen_at
    from (
      select 1 as place, 'badge' as kind, b.id, b.slug, b.title, b.image_url, b.visibility, b.tier, b.published,
        b.sort_order
      from badges b
      union all
      select 2, 'reward', r.id, null, r.title, r.image_url, r.visibility, null, r.is_available, 0 from rewards r
      union all
      select 3, 'benefit', p.id, null, p.title, p.image_url, 'public', null, p.published, p.sort_order
      from partner_benefits p
    ) a
      left join user_awards held on held.user_id = me and held.kind = a.kind and held.target_id = a.id
    order by a.place, a.sort_order, a.id;
end $$;

create function dev_set_award(p_kind text, p_id bigint, p_awarded boolean, p_unseen boolean) returns void
language plpgsql security definer set search_path = public as $$
declare
  me uuid := private.me();
begin
  if not private.may_use_tools() then
    raise exception 'not_allowed';
  end if;
  if not exists (select from dev_award_catalog() a where a.kind = p_kind and a.id = p_id) then
    raise exception 'invalid_award';
  end if;
  delete from user_awards where user_id = me and kind = p_kind and target_id = p_id;
  if p_awarded then
    perform private.give(me, p_kind, p_id, now(), not coalesce(p_unseen, false));
  end if;
end $$;

-- Replaces the plan history and the awards of a user. The user gets the awards that belong to the new history, and
-- these are marked as seen.
create function private.load_scenario(of_user uuid, scenario jsonb) returns void language plpgsql as $$
declare
  wanted record;
  program public.programs;
  new_run_id bigint;
begin
  delete from public.program_runs where user_id = of_user;
  delete from public.user_awards where user_id = of_user;

  if jsonb_typeof(scenario -> 'runs') is distinct from 'array' then
    raise exception 'invalid_scenario';
  end if;
  for wanted in
    select * from jsonb_to_recordset(scenario -> 'runs') as run (
      program_id bigint, activated_at timestamptz, deactivated_at timestamptz, completed_at timestamptz,
      completions jsonb
    )
    order by activated_at
  loop
    select * into program from public.programs where id = wanted.program_id;
    if not found then
      raise exception 'invalid_scenario';
    end if;
    insert into public.program_runs (user_id, program_id, activated_at, deactivated_at, completed_at)
      values (of_user, program.id, wanted.activated_at, wanted.deactivated_at, wanted.completed_at)
      returning id into new_run_id;

    insert into public.training_completions (run_id, training_id, completed_at)
      select new_run_id, done.training_id, done.completed_at
      from jsonb_to_recordset(wanted.completions) as done (training_id bigint, completed_at timestamptz);
    if exists (
      select from public.training_completions c
      where c.run_id = new_run_id
        and not exists (select from public.trainings t where t.id = c.training_id and t.program_id = program.id)
    ) then
      raise exception 'invalid_scenario';
    end if;

    if program.start_reward_id is not null then
      perform private.give(of_user, 'reward', program.start_reward_id, wanted.activated_at, true);
    end if;
    if program.finish_reward_id is not null and wanted.completed_at is not null then
      perform private.give(of_user, 'reward', program.finish_reward_id, wanted.completed_at, true);
    end if;
  end loop;

  perform private.evaluate_awards(of_user);
  update public.user_awards set seen_at = now() where user_id = of_user and seen_at is null;
exception
  -- This happens if the scenario contains, for example, an invalid time or number, a missing value, or two active runs
  -- of the same plan.
  when data_exception or integrity_constraint_violation then
    raise exception 'invalid_scenario';
end $$;

-- Loads a test scenario for the signed-in user. This only works on staging, even for testers and administrators.
create function dev_load_scenario(p_scenario jsonb) returns void
language plpgsql security definer set search_path = public as $$
declare
  me uuid := private.me();
begin
  if (select environment <> 'staging' from settings) then
    raise exception 'not_on_staging';
  end if;
  perform private.load_scenario(me, p_scenario);
end $$;

-- Returns the awards that the user would have after this scenario. To find out, the procedure loads the scenario and
-- then rolls it back. This restores all rows, but the variable `preview` keeps its value.
create function dev_preview_achievements(p_scenario jsonb) returns jsonb
language plpgsql security definer set search_path = public as $$
declare
  me uuid := private.me();
  preview jsonb;
begin
  if not private.may_use_tools() then
    raise exception 'not_allowed';
  end if;
  begin
    perform private.load_scenario(me, p_scenario);
    preview := jsonb_build_object(
      'achievements', (select coalesce(jsonb_agg(to_jsonb(a)), '[]') from my_achievements() a),
      'benefits', (select coalesce(jsonb_agg(to_jsonb(b)), '[]') from partner_benefits_list() b)
    );
    raise exception using errcode = 'UNDO1';
  exception when sqlstate 'UNDO1' then
    null;
  end;
  return preview;
end $$;
