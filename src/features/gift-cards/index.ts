export { DeliveryEGCOverviewContainer, DeliveryEGCsDetailsContainer } from './DeliveryEGC';
export { GiftCardContainer } from './GiftCard';
