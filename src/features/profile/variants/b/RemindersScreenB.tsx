import type { ComponentProps } from 'react';
import { profileCopy } from '../../model/copy';
import { RemindersScreen } from '../../RemindersScreen';
import { MelvoraNote } from './MelvoraNote';

/** Reminders, with Melvora saying when she calls. */
export const RemindersScreenB = (props: Omit<ComponentProps<typeof RemindersScreen>, 'intro'>) => (
  <RemindersScreen {...props} intro={<MelvoraNote text={profileCopy.remindersMelvora} />} />
);
