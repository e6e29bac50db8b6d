import type { ScreenProps } from '@/platform/navigation';
import type { Address } from '@/records/address';
import type { DeliveryMode } from '@/records/cart';
import type { CheckoutTools } from '../editions/types';
import type { Checkout } from '../model/checkout';
import type { Place, Step, StepWithData } from '../model/place';
import type { CardSecret } from '../payments/types';

/** What the popup provides to its steps and rows. */
export type CheckoutPage = Pick<ScreenProps, 'componentId'> & {
  checkout: Checkout;
  tools: CheckoutTools;
  /** Replaces the current step with another one. */
  goTo: (place: Place) => void;
  /**
   * `saveAddress` and `saveDeliveryMode` reject if the request fails. `cart.requests` in the app state then has the
   * error.
   */
  saveAddress: (address: Address) => Promise<unknown>;
  saveDeliveryMode: (mode: DeliveryMode) => Promise<unknown>;
  /** Call it after a request that has changed the delivery address without `saveAddress`. */
  reserve: () => Promise<unknown>;
  /** The popup is opening, or a request to save, reserve or order is running. All controls are disabled. */
  isBusy: boolean;
  /** The bag could not be read. The next press on the order button reads it again. */
  hasFailed: boolean;
  canOrder: boolean;
  /** Places the order. A step that asks for a security code or a card passes it here as the secret. */
  order: (secret?: CardSecret) => Promise<void>;
  /**
   * Why the last attempt to order has failed, as a text for the shopper. It stays until the next attempt, or until the
   * shopper returns to the overview.
   */
  refusal?: string;
  /** The shopper has tried to order before everything was complete, so the rows show what is missing. */
  hasTriedToOrder: boolean;
  /** Called for a press on the disabled order button. Shows what is missing, or reads the bag again if `hasFailed`. */
  retryOrShowMissing: () => Promise<void>;
};

export type StepProps<Name extends Step> = { place: StepWithData<Name>; page: CheckoutPage };
export type RowProps = { page: CheckoutPage; disabled?: boolean };
