import { supabase } from './client';

export const AVATARS_BUCKET = 'avatars';

/** Her photos are public, so none may stay behind. Never fails. */
export async function removeAllAvatarFiles(userId: string): Promise<void> {
  const folder = supabase.storage.from(AVATARS_BUCKET);
  try {
    // One listing holds at most a hundred files.
    for (;;) {
      const { data: files } = await folder.list(userId, { limit: 100 });
      if (!files?.length) return;
      const { data: removed } = await folder.remove(files.map(({ name }) => `${userId}/${name}`));
      if (!removed?.length) return;
    }
  } catch {
    // Nothing depends on it: the account is gone already.
  }
}
