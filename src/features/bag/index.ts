export { trackAddItemToCart } from './analytics';
export { dropGiftCard } from './dropGiftCard';
export { bagEdition } from './editions';
export { type BagSlices, hasNoGiftOptions, isSameBag, readBag } from './model/bag';
export { isStockRefusal } from './model/stock';
export { formatAmountToPay, getOrderAmounts, isFreeForMembers } from './model/totals';
export { AppliedPromotions } from './parts/AppliedPromotions';
export { CartItemRegionsContainer } from './parts/CartItem';
export { GroupHeader } from './parts/Groups';
