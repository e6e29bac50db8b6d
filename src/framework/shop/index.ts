export { ApplePay } from '@/platform/payments';
export { AddToCart } from './AddToCart';
export { CartCount } from './CartCount';
export { CartItem } from './CartItem';
export { CartItemDetails } from './CartItemDetails';
export { CartItemGhost } from './CartItemGhost';
export { CategoryBox, CategoryLine } from './Category';
export { LocationItem } from './LocationItem';
export { decimal } from './money';
export { Price } from './Price';
export { ProductItem } from './ProductItem';
export {
  ProductItemBrand,
  ProductItemButton,
  ProductItemFavoriteButton,
  ProductItemImage,
  ProductItemPrice,
  ProductItemPromos,
  ProductItemReviews,
  ProductItemSwatches,
  ProductItemTitle,
  ProductItemVariant,
} from './ProductItemParts';
export { ProductMetadata } from './ProductMetadata';
export { ReviewIndicator, ReviewIndicatorInner } from './ReviewIndicator';
export { RecommendationDisplayTypes, ReviewItem } from './ReviewItem';
export { ReviewsList } from './ReviewsList';
export { ReviewsSummary } from './ReviewsSummary';
export { Stepper } from './Stepper';
export { Swatch } from './Swatch';
export { Swatches } from './Swatches';
export { DistanceUnit } from './storeTexts';
export { VariantCartItem } from './VariantCartItem';
export { withDigitalWallet } from './withDigitalWallet';
