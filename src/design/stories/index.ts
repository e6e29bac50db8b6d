import { components } from './components';
import { foundation } from './foundation';

export type { Chapter } from './page';
export const designStories = [...foundation, ...components];
