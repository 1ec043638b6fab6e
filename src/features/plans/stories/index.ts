import type { StoryModule } from '@melvoras/design/stories/format';

export const plansStories: StoryModule[] = [];
