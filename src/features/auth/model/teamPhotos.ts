import melvoraHome from '@/assets/images/team/melvora-dom.jpg';
import melvoraEnergy from '@/assets/images/team/melvora-energia-pion.jpg';
import melvoraDumbbells from '@/assets/images/team/melvora-hantle.jpg';
import melvoraTerrace from '@/assets/images/team/melvora-taras.jpg';

/** Photos of the lead trainer. */
export const teamPhotos = { melvoraTerrace, melvoraHome, melvoraDumbbells, melvoraEnergy };
