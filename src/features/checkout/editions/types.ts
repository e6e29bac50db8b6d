import type { VellsException } from '@/core/errors';
import type { TextKey } from '@/i18n';
import type { Address } from '@/records/address';
import type { Dispatch } from '@/store';
import type { ReservationDetails } from '@/store/slices/cart';
import type { Checkout, OfferedPayments } from '../model/checkout';
import type { Payments } from '../payments/types';
import type { DeliveryRules } from './delivery';

export type RowName =
  'shipping' | 'delivery' | 'pickup' | 'gift' | 'buyer' | 'eGiftCard' | 'payment' | 'summary' | 'privacy';
export type OverviewRow = {
  name: RowName;
  disabled?: boolean;
  /** What the shopper must still do in this step. Shown after the first attempt to order. */
  missing?: TextKey;
};

/**
 * For functions that send several requests. Each request changes the app state, so the checkout must be read again
 * after each of them.
 */
export type CheckoutTools = {
  dispatch: Dispatch;
  /** Returns the current checkout. */
  getCheckout: () => Checkout;
  /** Reserves the bag, and first verifies the address if necessary. Rejects if the shopper has to change something. */
  reserve: () => Promise<unknown>;
};

/**
 * What differs between the checkouts of the editions. Steps and rows read these fields instead of asking which edition
 * is running.
 */
export type CheckoutEdition = {
  /**
   * Called first. Loads the bag, and returns data that is not in the app state. If it rejects, the rows stay disabled.
   */
  load: (dispatch: Dispatch) => Promise<OfferedPayments>;
  /**
   * Called after `load`. Adds what is missing: address, reservation and card. Deselects a payment method that is no
   * longer possible. If it rejects, the checkout opens without the missing data.
   */
  addMissingChoices: (tools: CheckoutTools) => Promise<unknown>;
  /** For shops that accept a payment method only for a certain total: confirms the method again after a change. */
  confirmPaymentMethod?: (dispatch: Dispatch) => Promise<unknown>;
  rows: (checkout: Checkout) => OverviewRow[];
  /** The number of items, which stands below the title of the checkout. */
  itemCount: (checkout: Checkout) => number | undefined;
  /**
   * The number of items is shown as "(3 items)" in every language. Otherwise it is a translated text without
   * parentheses.
   */
  hasEnglishItemCount?: boolean;
  /** A warning that the shopper must read before ordering. */
  findWarning?: (checkout: Checkout) => TextKey | undefined;
  /** The text before the logo on the Apple Pay button, if it is not the usual one. */
  applePayTitle?: TextKey;

  /**
   * The summary leaves out the promotion codes and the description of the delivery mode, and shows free delivery as an
   * amount.
   */
  hasShortSummary?: boolean;
  /**
   * Whether the address is known to exist, so that a store may ship to it. 'ask': the address service must verify it.
   */
  isAddressSure: (checkout: Checkout) => boolean | 'ask';
  /** Stores of this edition do not ship to all postal codes. */
  refusesPostalCodes?: boolean;
  /**
   * Sends the reservation, for which each edition needs different data. Resolves to `undefined` if there is no delivery
   * address.
   */
  reserve: (dispatch: Dispatch, checkout: Checkout, avsVerified: boolean) => Promise<ReservationDetails | undefined>;
  /** Called after every attempt to reserve, even after a failed one. */
  afterReserving?: (dispatch: Dispatch) => Promise<unknown>;
  delivery: DeliveryRules;
  /** Sets the delivery address of the bag, and reserves again if necessary. */
  saveAddress: (tools: CheckoutTools, address: Address) => Promise<unknown>;

  /** The reservation covers the whole bag. Whether it has expired is only checked when the order is placed. */
  isReserved: (checkout: Checkout) => boolean;
  /** Everything except the payment is complete. `PaymentHandler.isReady` checks the payment. */
  isComplete: (checkout: Checkout) => boolean;
  payments: Payments;
  /** Replaces texts of the payment step. `defaults` is the heading above the default payment methods. */
  paymentTexts?: Record<'title' | 'button' | 'defaults', TextKey>;
  /** Whether the popup closes after this error of an order. The bag then shows the error. */
  closesAfter: (error: VellsException) => boolean;
};
