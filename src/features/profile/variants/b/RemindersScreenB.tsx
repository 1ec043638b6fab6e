import type { ComponentProps } from 'react';
import { profileCopy } from '../../model/copy';
import { RemindersScreen } from '../../RemindersScreen';
import { MelvoraNote } from './MelvoraNote';

/** Design variant B of the reminders, with a note from the trainer Melvora. Only the design catalogue shows it. */
export const RemindersScreenB = (props: Omit<ComponentProps<typeof RemindersScreen>, 'intro'>) => (
  <RemindersScreen {...props} intro={<MelvoraNote text={profileCopy.remindersMelvora} />} />
);
