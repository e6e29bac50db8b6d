import { NotBuilt } from '@/ui/NotBuilt';
import type { RowProps } from '../page/types';

/** The row that shows how the shopper pays. */
export const PaymentOverviewContainer = (_: RowProps) => <NotBuilt name="PaymentOverviewContainer" />;
