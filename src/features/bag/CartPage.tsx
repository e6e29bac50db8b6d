import { NotBuilt } from '@/ui/NotBuilt';
import type { StyledScreenProps } from '@/ui/screen';

/** `fromGiftCard`: opened by the purchase of a gift card. */
export type CartPageProps = StyledScreenProps & { fromGiftCard?: boolean };

export const CartPage = (_: CartPageProps) => <NotBuilt name="CartScreen" />;
