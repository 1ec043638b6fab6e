import type { StoryModule } from '@melvoras/design/stories/format';
import { settings } from './settings';

export const liveRoomStories: StoryModule[] = [settings];
