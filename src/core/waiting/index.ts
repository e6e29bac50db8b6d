/** The words for waiting. Whose answer it is, `person` tells, and the flows of the store see to it themselves. */
export { createQueue } from '@/platform/queue';
export { createRaceGuard, type Question } from './raceGuard';
export { singleFlight } from './singleFlight';
export { useSingleFlight } from './useSingleFlight';
