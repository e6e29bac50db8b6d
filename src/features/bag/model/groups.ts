import partition from 'lodash/partition';
import { filterCartAsBopis, isGiftWrap } from '@/commerce/entries';
import type { CartEntry } from '@/records/cart';
import type { EntryGroup } from '../editions/types';

const isShown = (entry: CartEntry) => !isGiftWrap(entry);

const sortNewestFirst = (entries: CartEntry[]) =>
  entries.filter(isShown).toSorted((a, b) => (b.entryNumber ?? 0) - (a.entryNumber ?? 0));

const moveGiftsToEnd = (entries: CartEntry[]) => partition(entries, ({ freeGift }) => !freeGift).flat();

/** Returns the entries to ship, and then the entries to pick up in a store. */
export function groupByDelivery(entries: CartEntry[]): EntryGroup[] {
  const [shipped, pickedUp] = filterCartAsBopis(sortNewestFirst(entries)).map(moveGiftsToEnd);
  const groups: EntryGroup[] = [
    { name: 'ship', entries: shipped ?? [] },
    { name: 'pickup', entries: pickedUp ?? [] },
  ];
  return groups.filter((group) => group.entries.length > 0);
}

const toSingleGroup = (entries: CartEntry[]): EntryGroup[] => (entries.length > 0 ? [{ name: 'ship', entries }] : []);

export const toSingleGroupNewestFirst = (entries: CartEntry[]) => toSingleGroup(sortNewestFirst(entries));

export const toSingleGroupByQuantity = (entries: CartEntry[]) =>
  toSingleGroup(entries.filter(isShown).toSorted((a, b) => (b.quantity ?? 0) - (a.quantity ?? 0)));
