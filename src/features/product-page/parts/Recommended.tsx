import { analyticsTexts } from '@/core/analytics';
import { type Texts, trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { CarouselComponent } from '@/ui/products';
import { useLoadedValue } from '../page/useLoadedValue';
import type { SectionProps } from './section';

export function Recommended({ page, componentId, productId, edition }: SectionProps) {
  const tr = useTr();
  const bag = useAppSelector(({ cart }) => cart.data.entries);
  const keyWithBag = bag && `${page.product.code} ${bag.length}`;
  const products = useLoadedValue(edition.recommendsForBag ? keyWithBag : componentId, () =>
    edition.fetchRecommendations(page.product, bag ?? [], productId),
  );
  if (!products?.length) return null;
  const titleIn = (texts: Texts) => {
    const title = texts.string(trKeys.Recommendation.STYLE_YOU_LIKE);
    return edition.isRecommendedInCapitals ? title.toUpperCase() : title;
  };
  return (
    <CarouselComponent
      title={titleIn(tr)}
      analyticsTitle={titleIn(analyticsTexts)}
      products={products}
      componentId={componentId}
      maxLength={edition.maxRecommended}
      bigMargin
      analyticsLocationCall="PDP"
    />
  );
}
