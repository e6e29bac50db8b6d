import { NotBuilt } from '@/ui/NotBuilt';
import type { StepProps } from '../page/types';

/** Saved cards are stored without their security code. */
export const CvNumberConfirmContainer = (_: StepProps<'securityCode'>) => <NotBuilt name="CvNumberConfirmContainer" />;
