import { NotBuilt } from '@/ui/NotBuilt';
import type { StepProps } from '../page/types';

/** The ways to pay. */
export const PaymentDetailsContainer = (_: StepProps<'payment'>) => <NotBuilt name="PaymentDetailsContainer" />;
