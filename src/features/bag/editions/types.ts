import type { TextKey } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { Dispatch } from '@/store';
import type { RecommendedProduct } from '@/ui/products';
import type { Bag } from '../model/bag';

export type Group = { name: 'ship' | 'pickup'; entries: CartEntry[] };

/** What is wrong with an entry. As long as one blocks, nobody can pay. */
export type Problem = { text: TextKey; blocks?: boolean };

/** The buttons that pay without the checkout popup, or lead into it with their way chosen. */
export type Wallet = 'apple' | 'googlePay' | 'paypal';
export type Way = Wallet | 'checkout';

/**
 * In what the bags of the editions differ. Views ask these entries, never which edition runs; the page adds the rest:
 * notices, favourites, recommendations, the events.
 */
export type BagEdition = {
  /** The sections of the list, and the entries of each, in the order in which they are shown. */
  groups: (entries: CartEntry[]) => Group[];
  row: {
    /**
     * The regular price with its markdowns, as the shop or the app writes them. Without it the row ends with what all of it
     * costs, and colour and size say what they are.
     */
    price?: 'levels' | 'numbers';
    extras: readonly ('giftNotes' | 'shipOrPickup' | 'notify' | 'fewLeft')[];
    /** The most units of one style. */
    limit?: number;
  };
  /** The lines of the summary, from the top. */
  totals: readonly ('subtotal' | 'discount' | 'loyaltyVoucher' | 'shipping' | 'tax' | 'total')[];
  /** Without promotion cards, the order's summary writes the discount without a minus sign. */
  hasPlainDiscount?: boolean;
  /** Where prices hold the tax already, the total says so below its name, or behind it. */
  taxNote?: TextKey;
  taxAside?: TextKey;
  /** What the bag offers beside promotions: vouchers for coins, and free gifts, which can be refused. */
  hasCoins?: boolean;
  hasGifts?: boolean;
  /** The order can be paid in instalments. */
  hasInstalments?: boolean;
  /** Stands above the buttons as long as something can't be ordered. */
  stockRemark?: TextKey;
  /** Where the shop tells how to give something back. */
  returns: { label: TextKey; open: () => unknown };

  problemOf: (entry: CartEntry, bag: Bag) => Problem | undefined;
  /** What the bag needs beside itself, asked for while it is being read. */
  load?: (dispatch: Dispatch, reading: Promise<unknown>) => Promise<unknown>;
  /**
   * Asks what there is of the entries: when the bag appears, unless that is known, and whenever they change. Gives the
   * entries that the answer holds for, where it has changed them itself.
   */
  checkStock?: (dispatch: Dispatch) => Promise<CartEntry[] | undefined>;
  isStockKnown?: () => boolean;
  remove: (dispatch: Dispatch, entry: { cartIndex: number }) => Promise<unknown>;
  /** The entry is no longer in the bag afterwards. */
  moveToFavourites: (dispatch: Dispatch, code: string, entry: { cartIndex: number }) => Promise<unknown>;

  /** What goes with the bag. */
  recommend?: (entries: CartEntry[]) => Promise<RecommendedProduct[]>;
  /** What is told of each visit: the bag, and how it is to reach the shopper. The latter also of a wallet's order. */
  reports: readonly ('view' | 'ways')[];
  /** The shopper leaves the bag with these things in it. */
  left?: (entries: CartEntry[]) => Promise<unknown>;

  /** Guests have to sign in before they pay. */
  isForMembers: boolean;
  wallets: (bag: Bag) => Wallet[];
  /** Before the mark of Apple's wallet. */
  walletTitle?: TextKey;
  /** Apple and Google don't pay for this bag by themselves, but through the popup. */
  needsPopup?: (bag: Bag) => boolean;
  /** Before anybody pays. False when it can't go on: then the shopper has been told why. */
  prepare: (dispatch: Dispatch, way: Way) => Promise<boolean>;
  /** The popup has closed without an order, and may have left something in the bag. */
  tidyUp?: (dispatch: Dispatch) => Promise<unknown>;
  /** Once an order is placed. */
  finish?: () => unknown;
  /** A bag that was opened over another screen gives way to the confirmation. */
  closesAfterOrder?: boolean;
  /** A bag that was opened over another screen always closes when it is emptied, one in a tab only here. */
  closesInTab: boolean;
  /** A bag in a tab shows no toast when its last entry moves to the favourites. */
  isLastMoveSilent?: boolean;
};
