import { NotBuilt } from '@/ui/NotBuilt';

/** In the checkout, what is written on the e-gift card in the bag can be changed. */
export const DeliveryEGCsDetailsContainer = (_: { onGoToOverview: () => void }) => (
  <NotBuilt name="DeliveryEGCsDetailsContainer" />
);

/** The row that leads there. */
export const DeliveryEGCOverviewContainer = (_: { goToDeliveryEGC: () => void; disabled?: boolean }) => (
  <NotBuilt name="DeliveryEGCOverviewContainer" />
);
