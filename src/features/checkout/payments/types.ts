import type { ComponentType } from 'react';
import type { MerakCard } from '@/data/merak/payments';
import type { Field } from '@/features/addresses';
import type { Address } from '@/records/address';
import type { PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import type { Dispatch } from '@/store';
import type { ReservationDetails } from '@/store/slices/cart';
import type { Tools } from '../editions/types';
import type { Checkout, Offered } from '../model/checkout';
import type { Place } from '../model/place';

/** One choice of the payment step. */
export type Line = {
  /** One of `PaymentMode`, or the id of an Indian way. */
  mode: string;
  /** A saved one. Such lines share their mode. */
  card?: PaymentInfo;
  /** How India's back end calls it. Other lines are called by their mode. */
  name?: string;
  /** Stands above all that are not. */
  isDefault?: boolean;
  disabled?: boolean;
};

/** As the shopper has typed it into the app's own form. It goes to the card service, and is kept nowhere. */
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

/** What an order needs and no store may hold: it lives for one press. */
export type Secret = { cvNumber: string } | { card: MerakCard };

/** How a press ended. Nothing: the shopper has closed a sheet or a page, and may press again. */
export type Outcome =
  /** With its `paymentMethod`, as the events call it. Wallets bring their own reservation. */
  | { order: PlacedOrder; reservationDetails?: ReservationDetails }
  /** The order goes on from there, with a secret. */
  | { ask: Place }
  /** In words. The popup stays open, at the step that can mend it if there is one. */
  | { refusal: string; mend?: Place }
  | undefined;

/**
 * True: the bag will be paid so. A place: the shopper has to agree there first, and what he chose before holds until he
 * does. False: the payment step stays as it is, or tells why.
 */
export type Taken = Place | boolean | { refusal: string };

/** One way to pay. */
export type PaymentWay = {
  /** While the popup is open: reports what becomes possible, or impossible. Gives back what ends it. */
  watch?: (dispatch: Dispatch, report: (news: Offered) => void) => () => void;
  /**
   * What a tap on its line opens, such as the provider's form. `isChosen`: it was the choice already, so something is to
   * be changed about it. False: the shopper turned back, and the old choice stays.
   */
  choose?: (tools: Tools, line: Line, isChosen: boolean) => Promise<boolean>;
  /** What happens when the shopper goes on with it, such as that the bag learns the card. */
  take?: (tools: Tools, line: Line) => Promise<Taken>;
  /** The tap is enough to go on. */
  isTakenAtOnce?: boolean;
  /** The payment step asks for the billing address; else the card form does, or nobody. */
  needsBilling?: boolean;
  isReady: (checkout: Checkout) => boolean;
  /** `checkout` is as it was when the order began. Without the secret that it needs, it asks for it. */
  place: (dispatch: Dispatch, checkout: Checkout, secret?: Secret) => Promise<Outcome>;
  /** Without one it only asks for it, and nothing is ordered yet. */
  needsSecret?: boolean;
  /** Wallets: neither the reservation nor its expiry is looked at before. */
  reservesItself?: boolean;
};

export type Payments = {
  /** In the order in which they are shown. */
  lines: (checkout: Checkout) => Line[];
  /** When the payment step opens: what the store knows may be old. */
  refresh: (dispatch: Dispatch) => Promise<unknown>;
  /** Whether gift cards may pay for such a bag, or for a part of it. */
  takesGiftCards?: (checkout: Checkout) => boolean;
  /** Makes the card from the app's own form ready to pay. An order that waits for it goes on with the secret. */
  enterCard?: (tools: Tools, card: EnteredCard) => Promise<Secret | undefined>;
  /** By mode. `other` is for all that have none of their own, such as saved cards. */
  ways: Readonly<Partial<Record<string, PaymentWay>>> & { readonly other: PaymentWay };
  /** What ways with `needsBilling` ask for, what is known of it already, and where it is kept. */
  billing?: {
    fields: readonly Field[];
    known: (checkout: Checkout) => Partial<Address>;
    save: (dispatch: Dispatch, address: Partial<Address>, isDeliveryAddress: boolean) => unknown;
  };
  /** Below the lines: what has to be known of the chosen one. */
  Notes?: ComponentType<{ checkout: Checkout; mode?: string }>;
};

export const paymentWayFor = ({ ways }: Payments, mode: string): PaymentWay =>
  (Object.hasOwn(ways, mode) ? ways[mode] : undefined) ?? ways.other;
