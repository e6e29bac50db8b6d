import { NotBuilt } from '@/ui/NotBuilt';
import type { StepProps } from '../page/types';

/** The whole order, to read once more. */
export const SummaryDetailsContainer = (_: StepProps<'summary'>) => <NotBuilt name="SummaryDetailsContainer" />;
