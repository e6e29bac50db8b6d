import { createQueue } from '@/platform/queue';
import { createPersonGuard, onPersonChanged } from '../person';

/**
 * Returns a function that runs tasks one at a time, like `createQueue`. Tasks of the previous person do not start any
 * more, and the next person does not wait for them.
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
