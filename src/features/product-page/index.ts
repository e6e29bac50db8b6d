export { ProductSizeGuide as ProductSizeGuideContainer } from './sizeGuide/ProductSizeGuide';
