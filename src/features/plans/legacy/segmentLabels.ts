import type { Exercise } from '@/data/records';

export const SEGMENT_KIND_LABELS: Record<Exercise['kind'], string> = {
  warmup: 'Rozgrzewka',
  main: 'Część główna',
  cooldown: 'Rozciąganie',
  lecture: 'Wykład',
};
