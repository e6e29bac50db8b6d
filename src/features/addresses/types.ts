import type { Address } from '@/records/address';
import type { PickupLocation } from '@/records/store';
import type { StyledScreenProps } from '@/ui/screen';

/** `address` is as the shop keeps it, with its id. `isInBag`: it has become the bag's delivery address, too. */
export type Saved = { isInBag: boolean; address: Address };

/** The same form and the same check stand in the checkout and on screens of the account. They know neither. */
type Host = {
  isCheckoutMode: boolean;
  onSaved: (saved: Saved) => unknown;
  /** Nothing was changed, or the shopper has given up. */
  onLeave: () => unknown;
};

export type AddressFormProps = Host & {
  /** The saved address that is changed; without it a new one is added. */
  edited?: Address;
  /** What was typed before, when the shopper comes back from the check. */
  entered?: Partial<Address>;
  /** Starts with the search for a pickup point, where there is one. */
  isForPickup?: boolean;
  /** Has the address checked, which then also saves it. India saves at once. */
  onCheck: (entered: Partial<Address>, edited?: Address) => unknown;
  onPickupPoint: (location: PickupLocation) => unknown;
  /** Only on a screen, whose header names what is done. */
  updateScreenStyle?: StyledScreenProps['updateScreenStyle'];
};

export type AddressCheckProps = Host & {
  entered: Partial<Address>;
  edited?: Address;
  /** Back to the form, with what was entered. */
  onEdit: () => unknown;
};

export type PickupContactProps = Pick<Host, 'onLeave'> & {
  location: PickupLocation;
  /** The pickup point is the bag's delivery address now. */
  onSaved: () => unknown;
};
