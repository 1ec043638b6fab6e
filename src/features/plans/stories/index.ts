import type { StoryModule } from '@melvoras/design/stories/format';
import { planCatalogStories } from './planCatalog';
import { planScreenStories } from './planScreen';
import { planTileStories } from './planTile';

export const plansStories: StoryModule[] = [planCatalogStories, planScreenStories, planTileStories];
