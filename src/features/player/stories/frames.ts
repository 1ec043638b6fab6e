import dark from '@/assets/images/team/melvora-hantle.jpg';
import bright from '@/assets/images/team/melvora-taras.jpg';

/** Stills in place of a film. */
export const FRAMES = { bright, dark };
