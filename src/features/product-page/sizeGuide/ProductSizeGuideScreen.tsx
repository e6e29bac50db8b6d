import { trKeys } from '@/i18n';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import type { PageProduct } from '../model/product';
import { ProductSizeGuide } from './ProductSizeGuide';

const Screen = ({ product }: StyledScreenProps & { product?: PageProduct }) => (
  <ScreenWrapper>
    <ProductSizeGuide sizeGuideId={product?.sizeGuide} productType={product?.productType} />
  </ScreenWrapper>
);

export const ProductSizeGuideScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.SizeGuide.TITLE,
});
