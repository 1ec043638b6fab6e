import type { StoryModule } from '@melvoras/design/stories/format';
import { bravoStories } from './bravo';
import { dayScreenStories } from './dayScreen';

export const dayStories: StoryModule[] = [dayScreenStories, bravoStories];
