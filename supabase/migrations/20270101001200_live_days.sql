-- Ends a live training. Only administrators and callers with the service key can do this. The chat server reads the end
-- from the table `trainings`.
create function end_live_day(p_training_id bigint, p_ended_at timestamptz) returns void
language plpgsql security definer set search_path = public as $$
declare
  live_starts_at timestamptz;
begin
  if auth.role() is distinct from 'service_role' and my_staff_role() is distinct from 'admin' then
    raise exception 'not_allowed';
  end if;
  if p_ended_at is null then
    raise exception 'ended_required';
  end if;
  select starts_at into live_starts_at from trainings where id = p_training_id and day_type = 'live';
  if not found then
    raise exception 'live_day_not_found';
  end if;
  if p_ended_at < live_starts_at - interval '15 minutes' then
    raise exception 'live_not_started';
  end if;
  update trainings set live_ended_at = p_ended_at where id = p_training_id;
end $$;
