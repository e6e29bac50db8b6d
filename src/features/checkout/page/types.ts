import type { ScreenProps } from '@/platform/navigation';
import type { Address } from '@/records/address';
import type { DeliveryMode } from '@/records/cart';
import type { Tools } from '../editions/types';
import type { Checkout } from '../model/checkout';
import type { Place, PlaceAt, Step } from '../model/place';
import type { Secret } from '../payments/types';

/** What the popup lends its steps and rows. */
export type CheckoutPage = Pick<ScreenProps, 'componentId'> & {
  checkout: Checkout;
  tools: Tools;
  /** Shows another step in place of this one. */
  goTo: (place: Place) => void;
  /** These fail where the calls do; the requests of the cart tell why. */
  saveAddress: (address: Address) => Promise<unknown>;
  saveDeliveryMode: (mode: DeliveryMode) => Promise<unknown>;
  /** After the bag has got another delivery address by itself. */
  reserve: () => Promise<unknown>;
  /** The popup is still opening, something is being saved or set aside, or an order is on its way: all wait. */
  isBusy: boolean;
  /** The bag could not be read. `explain` tries again. */
  hasFailed: boolean;
  canOrder: boolean;
  /** Steps that were asked for a secret go on with it. */
  order: (secret?: Secret) => Promise<void>;
  /** Why the last attempt to order has failed, in words. It stays until the next one, or until another way is chosen. */
  refusal?: string;
  /** The shopper has tried to order before all was there, and wants to know what is missing. */
  isTried: boolean;
  /** What a press on the button does as long as nothing can be ordered. */
  explain: () => Promise<void>;
};

export type StepProps<Name extends Step> = { place: PlaceAt<Name>; page: CheckoutPage };
export type RowProps = { page: CheckoutPage; disabled?: boolean };
