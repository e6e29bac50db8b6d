import type { Address } from '@/records/address';
import type { PickupLocation } from '@/records/store';
import type { StyledScreenProps } from '@/ui/screen';

/**
 * `address` is the address as the shop has saved it, with its id. `isInBag` is true if it is now the delivery address
 * of the bag, too.
 */
export type SavedAddress = { isInBag: boolean; address: Address };

/**
 * The address form and the verification are used both in the checkout and on screens of the account. These callbacks
 * lead to the next step in either of them.
 */
type AddressStepProps = {
  isCheckoutMode: boolean;
  onSaved: (saved: SavedAddress) => unknown;
  /** Called if nothing was changed, if the address was removed, or if the shopper cancels. */
  onLeave: () => unknown;
};

export type AddressFormProps = AddressStepProps & {
  /** The saved address to edit. Without it, the form adds a new address. */
  edited?: Address;
  /** What was typed before, if the shopper comes back from the verification. */
  entered?: Partial<Address>;
  /** Starts with the search for a pickup point, if the edition offers pickup points. */
  isForPickup?: boolean;
  /** Opens the verification, which then also saves the address. Not used in India, where the form itself saves it. */
  onCheck: (entered: Partial<Address>, edited?: Address) => unknown;
  onPickupPoint: (location: PickupLocation) => unknown;
  /** Sets the title in the header. Missing in the checkout, where the form is not a screen. */
  updateScreenStyle?: StyledScreenProps['updateScreenStyle'];
};

export type AddressCheckProps = AddressStepProps & {
  entered: Partial<Address>;
  edited?: Address;
  /** Leads back to the form, which still contains what was entered. */
  onEdit: () => unknown;
};

export type PickupContactProps = Pick<AddressStepProps, 'onLeave'> & {
  location: PickupLocation;
  /** Called when the pickup point has become the delivery address of the bag. */
  onSaved: () => unknown;
};
