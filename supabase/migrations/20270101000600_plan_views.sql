-- Both views use the rights of the user who queries them (`security_invoker`). Otherwise they would return the data of
-- all users.

create view v_program_detail with (security_invoker = true) as
select
  p.id, p.title, p.description, p.image_url, p.banner_url, p.duration_weeks, p.difficulty,
  (select count(*)::int from trainings t where t.program_id = p.id) as workouts_count,
  (select jsonb_build_object('id', c.id, 'name', c.name) from program_categories c where c.id = p.category_id)
    as category,
  (select to_jsonb(r) from trainers r where r.id = p.trainer_id) as trainer,
  p.equipment, p.workout_duration, p.workouts_per_week, p.completion_video_url,
  p.kind, p.is_pinned, p.is_free, p.auto_enroll, p.challenge_ends_at, p.published_at,
  (
    select coalesce(jsonb_agg(to_jsonb(day) order by day.order_index), '[]')
    from (
      select
        t.id, t.program_id, t.title, t.description, t.image_url,
        coalesce(
          nullif(t.duration_minutes, 0), -- If the duration is zero, it is calculated from the exercises.
          (select ceil(sum(duration_seconds + rest_seconds) / 60.0)::int from exercises e where e.training_id = t.id),
          0
        ) as duration_minutes,
        t.order_index, t.rest_days_after,
        t.day_type, t.starts_at, t.live_html, t.live_youtube_url, t.live_end_html, t.live_ended_at,
        t.live_duration_minutes, t.trainer_note_after,
        (select to_jsonb(r) from trainers r where r.id = t.trainer_id) as trainer,
        (
          select coalesce(jsonb_agg(to_jsonb(part) - 'order_index' order by part.order_index), '[]')
          from (
            select
              e.id, e.name, e.description, e.duration_seconds, e.rest_seconds, e.kind, e.exercise_list,
              e.video_id is not null as has_video, e.order_index
            from exercises e where e.training_id = t.id
          ) part
        ) as exercises
      from trainings t where t.program_id = p.id
    ) day
  ) as trainings,
  jsonb_build_object(
    'on_start', (
      select jsonb_build_object('reward_id', r.id, 'title', r.title, 'description', r.description)
      from rewards r where r.id = p.start_reward_id
    ),
    'on_finish', (
      select jsonb_build_object('reward_id', r.id, 'title', r.title, 'description', r.description)
      from rewards r where r.id = p.finish_reward_id
    )
  ) as rewards
from programs p;

create view v_active_programs with (security_invoker = true) as
select
  r.id, r.program_id, r.activated_at, r.deactivated_at, r.completed_at,
  (
    select coalesce(
      jsonb_agg(
        jsonb_build_object('training_id', c.training_id, 'completed_at', c.completed_at)
        order by c.completed_at, c.training_id
      ),
      '[]'
    )
    from training_completions c where c.run_id = r.id
  ) as completed_trainings,
  (select to_jsonb(d) from v_program_detail d where d.id = r.program_id) as program
from program_runs r;
