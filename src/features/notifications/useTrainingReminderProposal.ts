/** The offer to switch training reminders on. */
export type TrainingReminderProposal = {
  visible: boolean;
  /** Wanted, but something else has to end first. */
  pending: boolean;
  time: string;
  enabled: boolean;
  onClose: () => void;
  onEnable: () => Promise<void>;
  onDone: (time: string) => void;
};

const NEVER: TrainingReminderProposal = {
  visible: false,
  pending: false,
  time: '18:00',
  enabled: false,
  onClose: () => {},
  onEnable: async () => {},
  onDone: () => {},
};

/** Reminders are not built yet, so nothing is offered. */
export function useTrainingReminderProposal(_userId: string | null, _eligible: boolean): TrainingReminderProposal {
  return NEVER;
}
