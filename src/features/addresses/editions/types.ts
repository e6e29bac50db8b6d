import type { NewAddress } from '@/data/user';
import type { TextKey } from '@/i18n';
import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import type { Dispatch, RequestStatus, RootState } from '@/store';
import type { Field } from '../model/fields';
import type { Saved } from '../types';

export type AddressFieldName =
  'firstName' | 'lastName' | 'line1' | 'line2' | 'town' | 'postalCode' | 'region' | 'email' | 'phone' | 'addressName';

/** In what the address books of the editions differ. Views ask these entries, never which edition runs. */
export type AddressEdition = {
  /** For an address in this country, in the order in which they are asked for. */
  fields: (country: string) => readonly Field<AddressFieldName>[];
  save: Record<'add' | 'edit', { title: TextKey; automationId: string }>;
  /** The notice about required fields stands below them, not above. */
  hasNoticeBelow?: boolean;
  /** Asks whether changes shall be saved before it lets go of them. */
  asksBeforeLeaving?: boolean;
  /** An address of the checkout is only kept if the shopper wants that. */
  isKeptOnDemand?: boolean;
  hasPickupPoints?: boolean;
  /** Lists of addresses show it as well. */
  showsPhone?: boolean;

  /** Before an address is saved, the address service is asked. Without this entry it never is: India's would save it. */
  isChecked?: (shop: Partial<BaseStore>) => boolean;

  addressesOf: (state: RootState) => readonly Address[] | undefined;
  /** How the request for them stands. */
  requestOf: (state: RootState) => RequestStatus | undefined;
  fetch: (dispatch: Dispatch) => Promise<unknown>;
  // These read the list anew: whoever has gone back meanwhile sees it already.
  add: (dispatch: Dispatch, address: NewAddress, isCheckoutMode: boolean) => Promise<Saved>;
  change: (dispatch: Dispatch, address: Address, isCheckoutMode: boolean) => Promise<Saved>;
  remove: (dispatch: Dispatch, address: Address) => Promise<unknown>;

  /** The step of the checkout that lets the shopper choose. */
  choice: {
    confirm: { title: TextKey; automationId: string };
    add: TextKey;
    /** Leads to the pickup points. Without it, the form for a new address does. */
    pickUp?: TextKey;
    /** Also for a bag that goes nowhere yet; otherwise the form does. */
    comesFirst?: boolean;
    /** Whether one can go on with this address; `saved` is not there until it is loaded. */
    canUse: (selected: Address | undefined, saved?: readonly Address[]) => boolean;
    /** Takes over what else gives the bag a new address meanwhile. */
    followsBag?: boolean;
  };
};
