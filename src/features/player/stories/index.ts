import type { StoryModule } from '@melvoras/design/stories/format';
import { dayBar } from './dayBar';
import { player } from './player';
import { parts, settings } from './sheets';

export const playerStories: StoryModule[] = [player, settings, parts, dayBar];
