export { trackAddItemToCart } from './analytics';
export { type Bag, type BagSlices, readBag } from './model/bag';
export { CartItemRegionsContainer } from './parts/CartItem';
export { CartSummaryDiscountsV2 } from './parts/CartSummaryDiscounts';
export { SummaryOverviewContainer } from './parts/SummaryOverview';
