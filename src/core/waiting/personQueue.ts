import { createQueue } from '@/platform/queue';
import { createPersonGuard, onPersonChanged } from '../person';

/**
 * Returns a function that runs tasks one at a time, like `createQueue`. If the signed-in member changes, tasks that
 * have not started are rejected, and new tasks do not wait for old ones.
 */
export function createPersonQueue() {
  let queue = createQueue();
  onPersonChanged(() => {
    queue = createQueue();
  });
  return <Result>(work: () => Result | Promise<Result>): Promise<Result> => {
    const checkPerson = createPersonGuard();
    return queue(() => {
      checkPerson();
      return work();
    });
  };
}
