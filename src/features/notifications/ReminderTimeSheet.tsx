import type { TrainingReminderProposal } from './useTrainingReminderProposal';

type Props = Partial<Omit<TrainingReminderProposal, 'pending'>> & { hint?: string; presentation?: 'modal' | 'inline' };

/** Draws nothing until reminders are built. */
export function ReminderTimeSheet(_props: Props) {
  return null;
}
