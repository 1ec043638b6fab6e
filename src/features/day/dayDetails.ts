import type { Program, Training } from '@/data/records';
import { EQUIPMENT_MAP } from '@/features/equipment/model/vocabulary';
import { imageSource } from '@/features/player/model/media';

/** What the day model takes from elsewhere: pictures and the names of the equipment. */
export const dayDetails = (program: Program, training: Training) => ({
  cover: imageSource(training.imageUrl || program.imageUrl),
  trainerPhoto: imageSource((training.trainer ?? program.trainer).photoUrl),
  equipment: (program.equipment ?? []).flatMap((id) => EQUIPMENT_MAP[id]?.label ?? []),
});
