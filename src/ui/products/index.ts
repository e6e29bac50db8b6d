export { CarouselComponent, type RecommendedProduct } from './CarouselComponent';
export { isGoldLoopProduct, isMemberExclusive } from './channels';
export { MultiCarouselNoAnimation } from './MultiCarouselNoAnimation';
export { ButtonType, ProductDisplayCheckoutButton } from './ProductDisplayCheckoutButton';
export { ProductDisplaySkeleton } from './ProductDisplaySkeleton';
export { ProductImage } from './ProductImage';
export { ProductPrice, ProductPriceMERAK, ProductPriceStyles, pricesOf } from './ProductPrice';
export { ProductSizeSelector, type TappedSize } from './ProductSizeSelector';
export { ProductSwatches } from './ProductSwatches';
export { ProductTitle } from './ProductTitle';
export { patchToMobileImages } from './patchToMobileImages';
export {
  displayRecommendedProducts,
  similarProducts,
  trackRecommendationClicks,
  trackRecommendationImpressions,
} from './recommendations';
export { SizeSelector } from './SizeSelector';
export { StoreDistance } from './StoreDistance';
export { ProductListItemSkeleton, ProductListSkeleton } from './skeletons';
export { ProductListItemStyles } from './styles';
export { TwoColumnGridStyles, TwoColumnsGrid, tileWidth } from './TwoColumnsGrid';
export { pageIndicatorStyles, VellsPageIndicator } from './VellsPageIndicator';
export { WaistLengthSelector } from './WaistLengthSelector';
