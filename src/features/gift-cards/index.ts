export { DeliveryEGCOverviewContainer, DeliveryEGCsDetailsContainer } from './DeliveryEGC';
export { EGiftCardForm } from './EGiftCardForm';
export { GiftCardContainer } from './GiftCard';
