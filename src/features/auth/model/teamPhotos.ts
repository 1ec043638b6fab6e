import melvoraHome from '@/assets/images/team/melvora-dom.jpg';
import melvoraEnergy from '@/assets/images/team/melvora-energia-pion.jpg';
import melvoraDumbbells from '@/assets/images/team/melvora-hantle.jpg';
import melvoraTerrace from '@/assets/images/team/melvora-taras.jpg';

/** The lead trainer, who welcomes every new user. */
export const teamPhotos = { melvoraTerrace, melvoraHome, melvoraDumbbells, melvoraEnergy };
