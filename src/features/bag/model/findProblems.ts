import { getEntryKey, isGiftWrap } from '@/commerce/entries';
import { bagEdition } from '../editions';
import type { EntryProblem } from '../editions/types';
import type { Bag } from './bag';

/**
 * Returns the problem of each entry that has one, with `getEntryKey` as the key. Entry numbers are not safe as keys:
 * when an entry leaves the bag, another one gets its number.
 */
export const findProblems = (bag: Bag): ReadonlyMap<string, EntryProblem> =>
  new Map(
    bag.entries.flatMap((entry) => {
      const problem = entry.freeGift || isGiftWrap(entry) ? undefined : bagEdition().findProblem(entry, bag);
      return problem ? [[getEntryKey(entry), problem]] : [];
    }),
  );
