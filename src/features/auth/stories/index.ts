import type { StoryModule } from '@melvoras/design/stories/format';
import { signIn } from './signIn';

export const authStories: StoryModule[] = [signIn];
