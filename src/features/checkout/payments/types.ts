import type { ComponentType } from 'react';
import type { MerakCard } from '@/data/merak/payments';
import type { Field } from '@/features/addresses';
import type { Address } from '@/records/address';
import type { PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import type { Dispatch } from '@/store';
import type { ReservationDetails } from '@/store/slices/cart';
import type { CheckoutTools } from '../editions/types';
import type { Checkout, OfferedPayments } from '../model/checkout';
import type { Place } from '../model/place';

/** A line in the list of payment methods: a payment method, or a saved card. */
export type PaymentLineData = {
  /** A `PaymentMode`, or in India the ID of a payment method. */
  mode: string;
  /** The saved card. All saved cards have the same `mode`. */
  card?: PaymentInfo;
  /** The name from India's back end. In other editions, the name depends on `mode`. */
  name?: string;
  /** The shopper's default card, which is shown above all other payment methods. */
  isDefault?: boolean;
  disabled?: boolean;
};

/** A card from the app's own form. It is sent to the card service and never stored. */
export type EnteredCard = {
  number: string;
  month: string;
  year: string;
  cvNumber: string;
  holder: string;
  isSaved: boolean;
  isDefault: boolean;
  billingAddress: Partial<Address>;
};

/**
 * Card data that an order needs, but that must never be in the app state. It exists only while the app handles one
 * press on the order button.
 */
export type CardSecret = { cvNumber: string } | { card: MerakCard };

/**
 * How a press on the order button has ended. `undefined`: the shopper has closed the payment window or page, and can
 * try again.
 */
export type OrderOutcome =
  /**
   * `order.paymentMethod` says how the order was paid, for the confirmation and for analytics. Wallets return their own
   * reservation.
   */
  | { order: PlacedOrder; reservationDetails?: ReservationDetails }
  /** The order continues in this step, which asks for the security code or the card. */
  | { ask: Place }
  /**
   * A text for the shopper. The popup stays open, and shows `retryStep` if the shopper can correct the payment there.
   */
  | { refusal: string; retryStep?: Place }
  | undefined;

/**
 * True: the payment method is selected. A `Place`: the shopper must first enter a card or approve the payment there,
 * and until then the old payment method stays selected. False: nothing changes. `refusal`: the payment step shows this
 * text.
 */
export type ContinueResult = Place | boolean | { refusal: string };

/** How a payment method works in the checkout. */
export type PaymentHandler = {
  /**
   * Runs while the popup is open, and reports when the payment method becomes available or unavailable. Returns a
   * function that stops it.
   */
  watch?: (dispatch: Dispatch, report: (offeredPayments: OfferedPayments) => void) => () => void;
  /**
   * Called when the shopper taps this payment method, for example to open the payment provider's form. `isChosen`: it
   * was already selected, so the shopper wants to change the details. Resolves to false if the shopper cancels; the old
   * choice then stays.
   */
  onTap?: (tools: CheckoutTools, line: PaymentLineData, isChosen: boolean) => Promise<boolean>;
  /** Called when the shopper continues with this payment method, for example to save the card in the bag. */
  onContinue?: (tools: CheckoutTools, line: PaymentLineData) => Promise<ContinueResult>;
  /** A tap on the payment method is enough to continue. The shopper need not press the button. */
  continuesOnTap?: boolean;
  /**
   * The payment step asks for the billing address. Other payment methods need no address, or the card form asks for it.
   */
  needsBilling?: boolean;
  isReady: (checkout: Checkout) => boolean;
  /**
   * Places the order. `checkout` is the state at the start of the order. If a secret is missing, resolves to the step
   * that asks for it.
   */
  placeOrder: (dispatch: Dispatch, checkout: Checkout, secret?: CardSecret) => Promise<OrderOutcome>;
  /** The order needs a secret. Without it, nothing is ordered, and only the step that asks for the secret opens. */
  needsSecret?: boolean;
  /** Wallets reserve the bag themselves, so the reservation and its expiry are not checked before the order. */
  reservesItself?: boolean;
};

/** `Mode`: the payment methods that must have their own handler. */
export type Payments<Mode extends string = never> = {
  /**
   * Returns the payment methods and saved cards. The payment step shows the default card first, and the others in this
   * sequence.
   */
  lines: (checkout: Checkout) => PaymentLineData[];
  /** Loads the payment methods again. Called when the payment step opens, because the stored ones may be outdated. */
  refresh: (dispatch: Dispatch) => Promise<unknown>;
  /** Whether gift cards can pay for this bag, or for a part of it. */
  takesGiftCards?: (checkout: Checkout) => boolean;
  /**
   * Prepares a card from the app's own form for the payment. Resolves to the secret if an order is waiting for the
   * card.
   */
  enterCard?: (tools: CheckoutTools, card: EnteredCard) => Promise<CardSecret | undefined>;
  /**
   * All payment methods; the keys are the values of `mode`. `other` handles every mode without an entry, such as saved
   * cards.
   */
  handlers: Readonly<Partial<Record<string, PaymentHandler>> & Record<Mode | 'other', PaymentHandler>>;
  /**
   * For payment methods with `needsBilling`: the fields of the form, the values that are already known, and how to save
   * them.
   */
  billing?: {
    fields: readonly Field[];
    known: (checkout: Checkout) => Partial<Address>;
    save: (dispatch: Dispatch, address: Partial<Address>, isDeliveryAddress: boolean) => unknown;
  };
  /** Notes about the selected payment method, shown below the list. */
  Notes?: ComponentType<{ checkout: Checkout; mode?: string }>;
};

export const getPaymentHandler = ({ handlers }: Payments, mode: string): PaymentHandler =>
  (Object.hasOwn(handlers, mode) ? handlers[mode] : undefined) ?? handlers.other;
