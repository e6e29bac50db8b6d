export { type Attribute, type ContentCard, type ContentCards, marketing } from './marketing';
export { type SurveyResult, survey } from './survey';
export { target } from './target';
