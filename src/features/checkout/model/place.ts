import type { Address } from '@/records/address';
import type { PickupLocation } from '@/records/store';

/** The steps of the popup, with what each needs. A step brings it along, so that nothing stays behind. */
type Steps = {
  overview: object;
  /** `added`: an address that was entered on the way there. */
  shipping: { added?: Address; picked?: Address };
  delivery: object;
  payment: object;
  summary: object;
  /** Who comes to the store. */
  pickup: object;
  gift: object;
  /** Who buys an e-gift card, which needs no address. */
  buyer: object;
  eGiftCard: object;

  /**
   * `edited` is changed, or a new one is added. `entered` comes back from the check. `picked` stood chosen, and does so
   * again for whoever only had a look.
   */
  address: { edited?: Address; entered?: Partial<Address>; forPickup?: boolean; picked?: Address };
  checkAddress: { entered: Partial<Address>; edited?: Address; picked?: Address };
  pickupContact: { location: PickupLocation; picked?: Address };

  /** Finds its address in the store, where the start of the payment has left the token: the bag shows it, too. */
  payPage: { provider: 'paypal' | 'afterPay' };
  /** `isForOrder`: the order has begun, and goes on with the card. */
  newCard: { isForOrder?: boolean };
  /** The order has begun, and goes on with the code. */
  securityCode: object;
};

export type Step = keyof Steps;
export type PlaceAt<Name extends Step> = { step: Name } & Steps[Name];
/** Where the shopper is. */
export type Place = { [Name in Step]: PlaceAt<Name> }[Step];
