import { componentStories } from './components';
import { foundationStories } from './foundation';

export type { StoryGroup } from './page';
export const designStories = [...foundationStories, ...componentStories];
