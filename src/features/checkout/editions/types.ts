import type { VellsException } from '@/core/errors';
import type { TextKey } from '@/i18n';
import type { Address } from '@/records/address';
import type { Dispatch } from '@/store';
import type { ReservationDetails } from '@/store/slices/cart';
import type { Checkout, Offered } from '../model/checkout';
import type { Payments } from '../payments/types';
import type { DeliveryRules } from './delivery';

export type RowName =
  'shipping' | 'delivery' | 'pickup' | 'gift' | 'buyer' | 'eGiftCard' | 'payment' | 'summary' | 'privacy';
export type Row = {
  name: RowName;
  disabled?: boolean;
  /** What keeps the order waiting here. It shows once the shopper has tried to order. */
  missing?: TextKey;
};

/** For what takes several calls: each changes the store, and the next has to see what came of it. */
export type Tools = {
  dispatch: Dispatch;
  /** The checkout as it is now. */
  read: () => Checkout;
  /** Has the address checked where it is not sure, and sets the bag aside. Fails if the shopper has to do something. */
  reserve: () => Promise<unknown>;
};

/** In what the checkouts of the editions differ. Steps and rows ask these entries, never which edition runs. */
export type CheckoutEdition = {
  /** First of all: the bag, and what no slice keeps. If it fails, the rows stay disabled. */
  load: (dispatch: Dispatch) => Promise<Offered>;
  /** Then what is still missing: address, reservation, card. Also drops a way to pay that no longer holds. It may fail. */
  settle: (tools: Tools) => Promise<unknown>;
  /** Where the way to pay is agreed for an amount: has it follow that of the bag. */
  agreeAnew?: (dispatch: Dispatch) => Promise<unknown>;
  rows: (checkout: Checkout) => Row[];
  /** How much the title says is bought. */
  itemCount: (checkout: Checkout) => number | undefined;
  /** The title says "(3 items)" in every language. Otherwise the count is a translated text without parentheses. */
  hasEnglishItemCount?: boolean;
  /** Something that the shopper has to know before he orders. */
  warningOf?: (checkout: Checkout) => TextKey | undefined;
  /** In front of the mark on Apple's button, where it says something of its own. */
  applePayTitle?: TextKey;

  /** Without the codes that were used and what the shop says of the way of delivery, whose price is an amount there. */
  hasShortSummary?: boolean;
  /** Whether the address exists, so that a store may send to it. 'ask': the address service knows. */
  isAddressSure: (checkout: Checkout) => boolean | 'ask';
  /** Its stores don't send everywhere. */
  refusesPostalCodes?: boolean;
  /** The edition's own flow: they want to know different things. Nothing without a delivery address. */
  reserve: (dispatch: Dispatch, checkout: Checkout, avsVerified: boolean) => Promise<ReservationDetails | undefined>;
  /** After every attempt to reserve, also a failed one. */
  afterReserving?: (dispatch: Dispatch) => Promise<unknown>;
  delivery: DeliveryRules;
  /** Makes it the bag's delivery address, and reserves anew where that matters. */
  saveAddress: (tools: Tools, address: Address) => Promise<unknown>;

  /** The reservation is for this bag and holds all of it. Whether it has expired is asked when the order is placed. */
  isReserved: (checkout: Checkout) => boolean;
  /** Nothing is missing but perhaps the payment, which its own way knows. */
  isComplete: (checkout: Checkout) => boolean;
  payments: Payments;
  /** What the payment step says otherwise. `defaults` stands above the ways that are chosen by themselves. */
  paymentTexts?: Record<'title' | 'button' | 'defaults', TextKey>;
  /** After this failure of an order the popup closes, and the bag tells why. */
  closesAfter: (error: VellsException) => boolean;
};
