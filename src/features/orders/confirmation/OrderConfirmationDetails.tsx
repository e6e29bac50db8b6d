import type { Confirmation } from '@/store/confirmation';
import { NotBuilt } from '@/ui/NotBuilt';

/** Thanks for the order, and says what happens next. */
export const OrderConfirmationDetails = (_: Confirmation) => <NotBuilt name="OrderConfirmationDetails" />;
