import type { StoryModule } from '@melvoras/design/stories/format';
import { progressStories } from '@/features/progress/stories';
import { todayScreenStories } from './today';

export const todayStories: StoryModule[] = [todayScreenStories, ...progressStories];
