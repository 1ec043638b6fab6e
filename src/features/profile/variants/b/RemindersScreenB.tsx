import type { ComponentProps } from 'react';
import { profileCopy } from '../../model/copy';
import { RemindersScreen } from '../../RemindersScreen';
import { MelvoraNote } from './MelvoraNote';

/** Reminder settings with a note from the trainer Melvora. Variant B, shown only in the design catalogue. */
export const RemindersScreenB = (props: Omit<ComponentProps<typeof RemindersScreen>, 'intro'>) => (
  <RemindersScreen {...props} intro={<MelvoraNote text={profileCopy.remindersMelvora} />} />
);
