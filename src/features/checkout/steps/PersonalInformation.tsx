import { NotBuilt } from '@/ui/NotBuilt';
import type { RowProps, StepProps } from '../page/types';

/** Who buys the e-gift card. */
export const PersonalInformationsDetailsContainer = (_: StepProps<'buyer'>) => (
  <NotBuilt name="PersonalInformationsDetailsContainer" />
);

/** The row that leads there. */
export const PersonalInformationOverviewContainer = (_: RowProps) => (
  <NotBuilt name="PersonalInformationOverviewContainer" />
);
