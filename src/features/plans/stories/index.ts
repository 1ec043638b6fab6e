import type { StoryModule } from '@melvoras/design/stories/format';
import { planScreenStories } from './planScreen';
import { planTileStories } from './planTile';

export const plansStories: StoryModule[] = [planScreenStories, planTileStories];
