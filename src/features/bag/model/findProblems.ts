import { entryKey, isGiftWrap } from '@/commerce/entries';
import { bagEdition } from '../editions';
import type { Problem } from '../editions/types';
import type { Bag } from './bag';

/**
 * The problems by `entryKey`. Entry numbers are not safe as keys: when an entry leaves the bag, another one gets its
 * number.
 */
export const findProblems = (bag: Bag): ReadonlyMap<string, Problem> =>
  new Map(
    bag.entries.flatMap((entry) => {
      const problem = entry.freeGift || isGiftWrap(entry) ? undefined : bagEdition().findProblem(entry, bag);
      return problem ? [[entryKey(entry), problem]] : [];
    }),
  );
