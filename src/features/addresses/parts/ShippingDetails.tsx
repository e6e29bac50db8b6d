import type { Address } from '@/records/address';
import { NotBuilt } from '@/ui/NotBuilt';

type Props = {
  /** Makes it the bag's delivery address. Fails where that fails; the cart's request tells why. */
  saveShippingAddress: (address: Address) => Promise<unknown>;
  onGoToOverview: () => void;
  onStartAddAddress: () => void;
  onStartEditAddress: (address: Address) => void;
  onStartAddPickUpLocation: () => void;
};

/** The shopper chooses where the bag goes. */
export const ShippingDetailsContainer = (_: Props) => <NotBuilt name="ShippingDetailsContainer" />;
