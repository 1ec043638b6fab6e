import type { StoryModule } from '@melvoras/design/stories/format';
import { profileVariantAStories } from './profileVariantAStories';
import { profileVariantBStories } from './profileVariantBStories';
import { profileVariantCStories } from './profileVariantCStories';

/** The profile in three design variants, for the design catalogue. The app uses most of the screens in variant A. */
export const profileStories: StoryModule[] = [profileVariantAStories, profileVariantBStories, profileVariantCStories];
