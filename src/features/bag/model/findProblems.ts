import { entryKey, isGiftWrap } from '@/commerce/entries';
import { bagEdition } from '../editions';
import type { Problem } from '../editions/types';
import type { Bag } from './bag';

/** By the entries' names: what is said of one never stands beside another that has taken its number. */
export const findProblems = (bag: Bag): ReadonlyMap<string, Problem> =>
  new Map(
    bag.entries.flatMap((entry) => {
      const problem = entry.freeGift || isGiftWrap(entry) ? undefined : bagEdition().problemOf(entry, bag);
      return problem ? [[entryKey(entry), problem]] : [];
    }),
  );
