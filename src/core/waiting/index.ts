/** The words for waiting. Whose answer it is, `person` tells, and the flows of the store see to it themselves. */
export { inTurn } from '@/platform/inTurn';
export { newest, type Question } from './newest';
export { onlyOnce } from './onlyOnce';
export { useOnlyOnce } from './useOnlyOnce';
