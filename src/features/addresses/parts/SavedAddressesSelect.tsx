import type { Address } from '@/records/address';
import { NotBuilt } from '@/ui/NotBuilt';

type Props = {
  /** Else the addresses can only be edited, as in the account. */
  selectable?: boolean;
  selectDefaultIfNotSelected?: boolean;
  selected?: Address;
  onSelect?: (address: Address) => void;
  onEdit: (address: Address) => void;
  /** The bag's own, which may be a pickup point that no list holds. */
  deliveryAddress?: Address;
};

/** The member's saved addresses. */
export const SavedAddressesSelectContainer = (_: Props) => <NotBuilt name="SavedAddressesSelectContainer" />;
