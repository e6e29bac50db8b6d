import type { CartEntry } from '@/records/cart';
import { NotBuilt } from '@/ui/NotBuilt';

type Props = {
  /** Of the screen, for the product page that a tap opens. */
  componentId: string;
  entry: CartEntry;
  /** Else it is there to read, as in the checkout's summary. */
  editable?: boolean;
  disabled?: boolean;
  /** The reservation found nothing left. */
  OOSProduct?: boolean;
};

/** One line of the bag. */
export const CartItemRegionsContainer = (_: Props) => <NotBuilt name="CartItemRegionsContainer" />;
