export { type Attribute, type ContentCard, type ContentCards, marketing } from './marketing';
export { survey } from './survey';
export { target } from './target';
