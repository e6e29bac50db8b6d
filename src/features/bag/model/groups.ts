import partition from 'lodash/partition';
import { filterCartAsBopis, isGiftWrap } from '@/commerce/entries';
import type { CartEntry } from '@/records/cart';
import type { Group } from '../editions/types';

const isShown = (entry: CartEntry) => !isGiftWrap(entry);

const newestFirst = (entries: CartEntry[]) =>
  entries.filter(isShown).toSorted((a, b) => (b.entryNumber ?? 0) - (a.entryNumber ?? 0));

const giftsLast = (entries: CartEntry[]) => partition(entries, ({ freeGift }) => !freeGift).flat();

/** Entries to ship, then entries to pick up in a store. */
export function groupByDelivery(entries: CartEntry[]): Group[] {
  const [shipped, pickedUp] = filterCartAsBopis(newestFirst(entries)).map(giftsLast);
  const groups: Group[] = [
    { name: 'ship', entries: shipped ?? [] },
    { name: 'pickup', entries: pickedUp ?? [] },
  ];
  return groups.filter((group) => group.entries.length > 0);
}

const toSingleGroup = (entries: CartEntry[]): Group[] => (entries.length > 0 ? [{ name: 'ship', entries }] : []);

export const allNewestFirst = (entries: CartEntry[]) => toSingleGroup(newestFirst(entries));

export const allHighestQuantityFirst = (entries: CartEntry[]) =>
  toSingleGroup(entries.filter(isShown).toSorted((a, b) => (b.quantity ?? 0) - (a.quantity ?? 0)));
