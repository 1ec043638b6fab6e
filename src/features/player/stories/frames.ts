import darkPhoto from '@/assets/images/team/melvora-hantle.jpg';
import brightPhoto from '@/assets/images/team/melvora-taras.jpg';

/** Photos that the design catalogue shows instead of videos. */
export const FRAMES = { bright: brightPhoto, dark: darkPhoto };
