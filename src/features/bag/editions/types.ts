import type { TextKey } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { Dispatch } from '@/store';
import type { RecommendedProduct } from '@/ui/products';
import type { Bag } from '../model/bag';

export type EntryGroup = { name: 'ship' | 'pickup'; entries: CartEntry[] };

/** A problem with an entry. If `blocks` is set, the shopper cannot pay until the problem is solved. */
export type EntryProblem = { text: TextKey; blocks?: boolean };

/**
 * Payment methods with their own button in the bag. The button skips the checkout popup, or opens it with this method
 * selected.
 */
export type Wallet = 'apple' | 'googlePay' | 'paypal';
export type PaymentButtonName = Wallet | 'checkout';

/**
 * What differs between the bags of the editions. Views read these fields instead of asking which edition is running.
 */
export type BagEdition = {
  /** The sections of the list, each with its entries in display order. */
  groups: (entries: CartEntry[]) => EntryGroup[];
  row: {
    /**
     * How a row shows the regular price and its markdowns: 'levels' shows the prices as the shop has formatted them,
     * 'numbers' formats the amounts in the app. If absent, the row shows the total of the entry instead, and its colour
     * and size have labels.
     */
    price?: 'levels' | 'numbers';
    extras: readonly ('giftNotes' | 'shipOrPickup' | 'notify' | 'fewLeft')[];
    /** The maximum quantity of an entry. */
    limit?: number;
  };
  /** The lines of the summary, from top to bottom. */
  totals: readonly ('subtotal' | 'discount' | 'loyaltyVoucher' | 'shipping' | 'tax' | 'total')[];
  /** The order summary shows the discount without a minus sign, unless the feature "CartPromoCarousel" is on. */
  hasDiscountWithoutMinus?: boolean;
  /** Notes that prices include tax: `taxNote` is below the label of the total, and `taxNoteBesideLabel` is after it. */
  taxNote?: TextKey;
  taxNoteBesideLabel?: TextKey;
  /**
   * `hasCoins`: members can exchange coins for vouchers. `hasGifts`: the shop adds free gifts, which the shopper can
   * decline.
   */
  hasCoins?: boolean;
  hasGifts?: boolean;
  /** The order can be paid in instalments. */
  hasInstalments?: boolean;
  /** Shown above the payment buttons while an entry cannot be ordered. */
  stockWarning?: TextKey;
  /** The link to the information about returns. */
  returnsLink: { label: TextKey; open: () => unknown };

  findProblem: (entry: CartEntry, bag: Bag) => EntryProblem | undefined;
  /**
   * Loads what the bag needs besides its entries. `bagRequest` is the request for the bag, which runs at the same time.
   */
  load?: (dispatch: Dispatch, bagRequest: Promise<unknown>) => Promise<unknown>;
  /**
   * Checks the stock. Called when the page has opened, whenever the entries change, and after each later reading of the
   * bag unless `isStockKnown` returns true. If the check lowers quantities itself, it resolves to the entries with the
   * new quantities.
   */
  checkStock?: (dispatch: Dispatch) => Promise<CartEntry[] | undefined>;
  isStockKnown?: () => boolean;
  remove: (dispatch: Dispatch, entry: { cartIndex: number }) => Promise<unknown>;
  /** Adds the product to the favourites and removes the entry from the bag. */
  moveToFavourites: (dispatch: Dispatch, code: string, entry: { cartIndex: number }) => Promise<unknown>;

  /** Finds products that go with those in the bag. */
  recommend?: (entries: CartEntry[]) => Promise<RecommendedProduct[]>;
  /**
   * The analytics events of each visit: 'view' reports the entries, 'ways' reports whether they are shipped or picked
   * up. With 'ways', the event of an order that was paid with a wallet also has pickup details.
   */
  visitEvents: readonly ('view' | 'ways')[];
  /** Called when the shopper leaves the bag, with the entries in it. */
  onLeave?: (entries: CartEntry[]) => Promise<unknown>;

  /** Guests must sign in before they pay. */
  needsSignIn: boolean;
  wallets: (bag: Bag) => Wallet[];
  /** The text before the Apple Pay logo. */
  applePayTitle?: TextKey;
  /** Whether Apple Pay and Google Pay open the checkout popup, because they cannot pay for this bag directly. */
  needsPopup?: (bag: Bag) => boolean;
  /** Called before each payment. Resolves to false if the payment cannot start; the shopper then already knows why. */
  preparePayment: (dispatch: Dispatch, button: PaymentButtonName) => Promise<boolean>;
  /**
   * Called when the checkout popup has closed without an order, for example to remove gift wrap that the checkout has
   * left in the bag.
   */
  cleanUp?: (dispatch: Dispatch) => Promise<unknown>;
  /** Called after an order. */
  onOrdered?: () => unknown;
  /** A bag that was opened over another screen closes before the confirmation appears. */
  closesAfterOrder?: boolean;
  /**
   * For shops with a tab for the bag: whether the bag closes when it becomes empty. Without this tab, it always closes.
   */
  closesInTab: boolean;
  /** A bag in a tab shows no toast when its last entry moves to the favourites. */
  hidesLastMoveToast?: boolean;
};
