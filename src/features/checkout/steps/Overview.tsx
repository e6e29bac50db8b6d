import { NotBuilt } from '@/ui/NotBuilt';
import type { StepProps } from '../page/types';

/** All that is chosen so far, row by row, and the button that orders. */
export const CheckoutOverview = (_: StepProps<'overview'>) => <NotBuilt name="CheckoutOverview" />;
