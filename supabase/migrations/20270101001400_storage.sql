insert into storage.buckets (id, name, public, file_size_limit, allowed_mime_types) values
  ('avatars', 'avatars', true, 5242880, '{image/jpeg,image/png,image/heic,image/webp}'),
  ('catalog-media', 'catalog-media', true, null, null);

-- Anyone who knows the URL of a photo can open the photo. But users can only list, upload and remove their own photos.
create policy own_photos on storage.objects for select to authenticated
  using (bucket_id = 'avatars' and (storage.foldername(name))[1] = (select auth.uid())::text);
-- The access token of a deleted account stays valid for some time. A photo that was uploaded during this time would
-- never be deleted. So this policy also checks that the account still exists.
create policy own_photos_new on storage.objects for insert to authenticated
  with check (
    bucket_id = 'avatars' and (storage.foldername(name))[1] = (select auth.uid())::text
    and exists (select from public.profiles where id = (select auth.uid()))
  );
create policy own_photos_remove on storage.objects for delete to authenticated
  using (bucket_id = 'avatars' and (storage.foldername(name))[1] = (select auth.uid())::text);
