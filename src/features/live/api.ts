import type { LiveFields } from '@/data/records';

/** The live fields of one day, read on their own because they change while the day is open. */
export type LiveDay = LiveFields & { id: string; updatedAt: string };
