import { NotBuilt } from '@/ui/NotBuilt';

type Props = { onGoToShipping: () => void; onGoToAddShippingAddress: () => void; disabled?: boolean };

/** The row of the checkout that shows the delivery address. */
export const ShippingOverviewContainer = (_: Props) => <NotBuilt name="ShippingOverviewContainer" />;
