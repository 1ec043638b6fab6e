import dark from '@/assets/images/team/melvora-hantle.jpg';
import bright from '@/assets/images/team/melvora-taras.jpg';

/** Photos that replace a video in the design catalogue. */
export const FRAMES = { bright, dark };
