import { NotBuilt } from '@/ui/NotBuilt';
import type { RowProps, StepProps } from '../page/types';

/** Who comes to the store, and how. */
export const PickupDetailsContainer = (_: StepProps<'pickup'>) => <NotBuilt name="PickupDetailsContainer" />;

/** The row that leads there. */
export const PickupInfoOverviewContainer = (_: RowProps) => <NotBuilt name="PickupInfoOverviewContainer" />;
