import { NotBuilt } from '@/ui/NotBuilt';

/** European members turn coins into vouchers here. Draws nothing where there are none. */
export const CartAvailableCoinsContainer = (_: { disabled: boolean }) => (
  <NotBuilt name="CartAvailableCoinsContainer" />
);
