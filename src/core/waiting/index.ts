/**
 * Tools for repeated, late and overlapping requests. `person.ts` says whether the same person still uses the app; the
 * store's flows check this themselves.
 */
export { createQueue } from '@/platform/queue';
export { createPersonQueue } from './personQueue';
export { createRaceGuard, type GuardedRequest } from './raceGuard';
export { singleFlight } from './singleFlight';
export { useSingleFlight } from './useSingleFlight';
