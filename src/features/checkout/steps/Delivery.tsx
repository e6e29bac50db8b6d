import { NotBuilt } from '@/ui/NotBuilt';
import type { RowProps, StepProps } from '../page/types';

/** How fast the parcel comes, and what that costs. */
export const DeliveryDetailsContainer = (_: StepProps<'delivery'>) => <NotBuilt name="DeliveryDetailsContainer" />;

/** The row that leads there. */
export const DeliveryOverviewContainer = (_: RowProps) => <NotBuilt name="DeliveryOverviewContainer" />;
