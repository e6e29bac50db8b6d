import { NotBuilt } from '@/ui/NotBuilt';
import type { RowProps, StepProps } from '../page/types';

/** Gift wrap and a message. */
export const GiftOptionsDetailsContainer = (_: StepProps<'gift'>) => <NotBuilt name="GiftOptionsDetailsContainer" />;

/** The row that leads there. */
export const GiftOptionOverviewContainer = (_: RowProps) => <NotBuilt name="GiftOptionOverviewContainer" />;
