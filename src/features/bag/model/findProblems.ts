import { bagEdition } from '../editions';
import type { Problem } from '../editions/types';
import type { Bag } from './bag';

/** By the entries' numbers. The same product may be sent and picked up. */
export const findProblems = (bag: Bag): ReadonlyMap<number, Problem> =>
  new Map(
    bag.entries.flatMap((entry) => {
      const problem = entry.freeGift ? undefined : bagEdition().problemOf(entry, bag);
      return problem ? [[entry.entryNumber, problem]] : [];
    }),
  );
