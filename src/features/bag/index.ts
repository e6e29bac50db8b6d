export { trackAddItemToCart } from './analytics';
export { bagEdition } from './editions';
export { type Bag, type BagSlices, readBag } from './model/bag';
export { amountsOf } from './model/totals';
export { CartItemRegionsContainer } from './parts/CartItem';
export { AppliedPromotions, CartSummaryDiscountsV2 } from './parts/CartSummaryDiscounts';
export { PickupStore } from './parts/PickupStore';
export { SummaryOverviewContainer } from './parts/SummaryOverview';
