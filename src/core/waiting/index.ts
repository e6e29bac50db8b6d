/**
 * Tools for repeated, late and overlapping requests. The store's flows also stop if the signed-in member has changed;
 * other code checks this with `person.ts`.
 */
export { createQueue } from '@/platform/queue';
export { createPersonQueue } from './personQueue';
export { createRaceGuard, type GuardedRequest } from './raceGuard';
export { singleFlight } from './singleFlight';
export { useSingleFlight } from './useSingleFlight';
