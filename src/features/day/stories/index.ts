import type { StoryModule } from '@melvoras/design/stories/format';
import { dayScreenStories } from './dayScreen';

export const dayStories: StoryModule[] = [dayScreenStories];
