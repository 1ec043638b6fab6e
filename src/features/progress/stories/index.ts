import type { StoryModule } from '@melvoras/design/stories/format';
import { progressScreenStories } from './progress';
import { streakStories } from './streak';

export const progressStories: StoryModule[] = [progressScreenStories, streakStories];
