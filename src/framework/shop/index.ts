export { ApplePay } from '@/platform/payments';
export { CartCount } from './bag/CartCount';
export { CartItem } from './bag/CartItem';
export { CartItemDetails } from './bag/CartItemDetails';
export { CartItemGhost } from './bag/CartItemGhost';
export { VariantCartItem } from './bag/VariantCartItem';
export { withDigitalWallet } from './bag/withDigitalWallet';
export { AddToCart } from './options/AddToCart';
export { Stepper } from './options/Stepper';
export { Swatch } from './options/Swatch';
export { Swatches } from './options/Swatches';
export { CategoryBox, CategoryLine } from './products/Category';
export { decimal } from './products/money';
export { Price } from './products/Price';
export { ProductItem } from './products/ProductItem';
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
} from './products/ProductItemParts';
export { ProductMetadata } from './products/ProductMetadata';
export { ReviewIndicator, ReviewIndicatorInner } from './reviews/ReviewIndicator';
export { RecommendationDisplayTypes, ReviewItem } from './reviews/ReviewItem';
export { ReviewsList } from './reviews/ReviewsList';
export { ReviewsSummary } from './reviews/ReviewsSummary';
export { SyndicationIndicator } from './reviews/SyndicationIndicator';
export { LocationItem } from './stores/LocationItem';
export { DistanceUnit } from './stores/storeTexts';
