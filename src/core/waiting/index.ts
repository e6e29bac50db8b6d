/**
 * Tools for repeated, late and overlapping requests. To find out whether another member has signed in during a request,
 * use `person.ts`. The flows in `src/store` check this automatically.
 */
export { createQueue } from '@/platform/queue';
export { createPersonQueue } from './personQueue';
export { createRaceGuard, type GuardedRequest } from './raceGuard';
export { singleFlight } from './singleFlight';
export { useSingleFlight } from './useSingleFlight';
