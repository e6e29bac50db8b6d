import type { TextKey } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { Dispatch } from '@/store';
import type { Bag } from '../model/bag';

export type Group = { name: 'ship' | 'pickup'; entries: CartEntry[] };

/** What is wrong with an entry. As long as one blocks, nobody can pay. */
export type Problem = { text: TextKey; blocks?: boolean };

/**
 * In what the bags of the editions differ. Views ask these entries, never which edition runs; the page adds the rest:
 * notices, favourites, recommendations, the events.
 */
export type BagEdition = {
  /** The sections of the list, and the entries of each, in the order in which they are shown. */
  groups: (entries: CartEntry[]) => Group[];
  row: {
    /** The regular price with its markdowns, or what the whole line costs. */
    price: 'levels' | 'total';
    extras: readonly ('giftNotes' | 'shipOrPickup' | 'notify')[];
    /** The most units of one style. */
    limit?: number;
  };
  /** The lines of the summary, from the top. */
  totals: readonly ('subtotal' | 'discount' | 'loyaltyVoucher' | 'shipping' | 'tax' | 'total' | 'afterpay')[];
  problemOf: (entry: CartEntry, bag: Bag) => Problem | undefined;
  /** What is asked for each time the bag appears. */
  load: (dispatch: Dispatch) => Promise<unknown>;
  remove: (dispatch: Dispatch, entry: CartEntry) => Promise<unknown>;

  /** Guests have to sign in before they pay. */
  isForMembers: boolean;
  /** The buttons that pay without the checkout popup, or lead into it with their way chosen. */
  wallets: (bag: Bag) => ('apple' | 'googlePay' | 'paypal')[];
  /** Before the checkout popup opens. False when it must not open: then the shopper has been told why. */
  prepare: (dispatch: Dispatch, bag: Bag) => Promise<boolean>;
  /** Once an order is placed. */
  finish?: (dispatch: Dispatch) => Promise<unknown>;
  /** A bag that was opened over another screen always closes when it is emptied, one in a tab only here. */
  closesInTab: boolean;
};
