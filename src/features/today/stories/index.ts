import type { StoryModule } from '@melvoras/design/stories/format';
import { todayScreenStories } from './today';

export const todayStories: StoryModule[] = [todayScreenStories];
