-- Returns the playlists for a training, and the playlist of each exercise. The edge function "sign-video-url" returns
-- the URLs of the tracks.
create function training_music(p_training_id bigint) returns jsonb
language sql stable security definer set search_path = public as $$
  with part as (
    select e.id, e.playlist_id, e.order_index from exercises e
    where e.training_id = p_training_id and private.me() is not null
  )
  select jsonb_build_object(
    'enabled', coalesce((select music_enabled from trainings where id = p_training_id), false),
    'playlists', (
      select coalesce(
        jsonb_agg(
          jsonb_build_object('id', p.id, 'name', p.name, 'tracks', (
            select coalesce(
              jsonb_agg(
                jsonb_build_object(
                  'id', t.id, 'title', t.title, 'artist', t.artist, 'duration_seconds', t.duration_seconds
                )
                order by t.order_index
              ),
              '[]'
            )
            from tracks t where t.playlist_id = p.id
          ))
          order by p.id
        ),
        '[]'
      )
      from playlists p where p.id in (select playlist_id from part)
    ),
    'segments', (
      select coalesce(
        jsonb_agg(jsonb_build_object('exercise_id', id, 'playlist_id', playlist_id) order by order_index), '[]'
      )
      from part
    )
  )
$$;
