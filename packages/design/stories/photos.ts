import { Asset } from 'expo-asset';
import avatar from './assets/melvora-avatar.jpg';
import melvora from './assets/melvora-energia.jpg';
import matLunge from './assets/okladka-wykrok.jpg';
import legs from './assets/part-nogi.jpg';
import warmUp from './assets/studio-rozgrzewka.jpg';

/** Sample photos: the lead trainer, her portrait, a plan cover and two parts of a training. */
export const storyPhotos = { melvora, matLunge, avatar, warmUp, legs };

/** The address of a sample photo, for components that show photos from the server. */
export const photoUrl = (photo: number) => Asset.fromModule(photo).uri;
