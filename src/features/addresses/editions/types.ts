import type { NewAddress } from '@/data/savedAddresses';
import type { TextKey } from '@/i18n';
import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import type { Dispatch, RequestStatus, RootState } from '@/store';
import type { Field } from '../model/fields';
import type { SavedAddress } from '../types';

export type AddressFieldName =
  'firstName' | 'lastName' | 'line1' | 'line2' | 'town' | 'postalCode' | 'region' | 'email' | 'phone' | 'addressName';

/**
 * The differences between the address forms and address lists of the editions. Views use these fields, and never ask
 * which edition runs.
 */
export type AddressEdition = {
  /** The fields of an address in this country, as the form shows them from top to bottom. */
  fields: (country: string) => readonly Field<AddressFieldName>[];
  saveButtons: Record<'add' | 'edit', { title: TextKey; automationId: string }>;
  /** Shows the notice about required fields below the form instead of above it. */
  hasNoticeBelow?: boolean;
  /** Asks whether to save changes before the shopper leaves the form. */
  asksBeforeLeaving?: boolean;
  /** In the checkout, a new address is saved in the address book only if the shopper wants that. */
  isSavingOptional?: boolean;
  hasPickupPoints?: boolean;
  /** Lists of addresses show the phone number, too. */
  showsPhone?: boolean;

  /**
   * Whether the address service checks an address before it is saved. Left out in India, because its service would
   * already save the address during the check.
   */
  needsVerification?: (shop: Partial<BaseStore>) => boolean;

  addressesOf: (state: RootState) => readonly Address[] | undefined;
  /** The status of the request for the saved addresses. */
  requestOf: (state: RootState) => RequestStatus | undefined;
  fetch: (dispatch: Dispatch) => Promise<unknown>;
  // `add`, `change` and `remove` also load the saved addresses again, because the shopper may already be back on the
  // list of addresses.
  add: (dispatch: Dispatch, address: NewAddress, isCheckoutMode: boolean) => Promise<SavedAddress>;
  change: (dispatch: Dispatch, address: Address, isCheckoutMode: boolean) => Promise<SavedAddress>;
  remove: (dispatch: Dispatch, address: Address) => Promise<unknown>;

  /** The step of the checkout where the shopper selects an address. */
  selectionStep: {
    confirm: { title: TextKey; automationId: string };
    add: TextKey;
    /** The text of the button for pickup points. If it is missing, the form for a new address offers them instead. */
    pickUp?: TextKey;
    /**
     * True if members with saved addresses get this step even if the bag has no delivery address yet. Otherwise, the
     * checkout opens the form for a new address.
     */
    opensWithoutAddress?: boolean;
    /** Whether the shopper can continue with this address. `saved` is undefined until the address book is loaded. */
    canUse: (selected: Address | undefined, saved?: readonly Address[]) => boolean;
    /**
     * If the bag gets another delivery address while this step is open, that address is selected, unless the shopper
     * has already tapped one.
     */
    followsBag?: boolean;
  };
};
