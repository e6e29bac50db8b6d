import type { Address } from '@/records/address';
import type { PickupLocation } from '@/records/store';

/**
 * The steps of the popup, each with the data that it needs. The data comes with the step and is not stored elsewhere,
 * so it need not be deleted afterwards.
 */
type Steps = {
  overview: object;
  /**
   * `added`: an address that the shopper has just entered. `picked`: the address that was selected in the list before.
   */
  shipping: { added?: Address; picked?: Address };
  delivery: object;
  payment: object;
  summary: object;
  /** The person who picks up the order. */
  pickup: object;
  gift: object;
  /** The contact details of the buyer of an e-gift card, which needs no address. */
  buyer: object;
  eGiftCard: object;

  /**
   * `edited`: the address to change. Without it, a new address is added. `entered`: the input, if the shopper returns
   * from the address check. `picked`: the address that was selected in the list. It is selected again if the shopper
   * goes back without a change.
   */
  address: { edited?: Address; entered?: Partial<Address>; forPickup?: boolean; picked?: Address };
  checkAddress: { entered: Partial<Address>; edited?: Address; picked?: Address };
  pickupContact: { location: PickupLocation; picked?: Address };

  /**
   * The URL of the page contains a token. It is read from the app state and not passed here, because the bag opens
   * PayPal's page, too.
   */
  payPage: { provider: 'paypal' | 'afterPay' };
  newCard: object;
  /** The order has already started, and continues with the security code. */
  securityCode: object;
};

export type Step = keyof Steps;
export type StepWithData<Name extends Step> = { step: Name } & Steps[Name];
/** The current step, with its data. */
export type Place = { [Name in Step]: StepWithData<Name> }[Step];
