import type { Cart } from '@/records/cart';
import { NotBuilt } from '@/ui/NotBuilt';

type Props = Partial<Pick<Cart, 'appliedOrderPromotions' | 'appliedProductPromotions' | 'appliedVouchers'>> & {
  /** In words. */
  totalDiscounts: string;
  /** Where the app writes the amounts. */
  discountValue?: number;
};

/** What was taken off, and by which promotions. */
export const CartSummaryDiscountsV2 = (_: Props) => <NotBuilt name="CartSummaryDiscountsV2" />;
