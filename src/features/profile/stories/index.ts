import type { StoryModule } from '@melvoras/design/stories/format';
import { variantA } from './variantA';
import { variantB } from './variantB';
import { variantC } from './variantC';

/** The three designs of the profile. */
export const profileStories: StoryModule[] = [variantA, variantB, variantC];
