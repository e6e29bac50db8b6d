import { NotBuilt } from '@/ui/NotBuilt';

type Props = { onGoToSummary: () => unknown; disabled?: boolean };

/** The row of the checkout that leads to the summary. */
export const SummaryOverviewContainer = (_: Props) => <NotBuilt name="SummaryOverviewContainer" />;
