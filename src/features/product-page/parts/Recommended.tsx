import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { CarouselComponent } from '@/ui/products';
import { useLoaded } from '../page/useLoaded';
import type { SectionProps } from './section';

export function Recommended({ page, componentId, edition }: SectionProps) {
  const tr = useTr();
  const bag = useAppSelector(({ cart }) => cart.data.entries);
  const { code } = page.product;
  const keyWithBag = bag && `${code} ${bag.length}`;
  const products = useLoaded(edition.recommendsForBag ? keyWithBag : code, () =>
    edition.recommend(page.product, bag ?? []),
  );
  if (!products?.length) return null;
  const title = tr.string(trKeys.Recommendation.STYLE_YOU_LIKE);
  return (
    <CarouselComponent
      title={edition.isRecommendedInCapitals ? title.toUpperCase() : title}
      products={products}
      componentId={componentId}
      maxLength={edition.mostRecommended}
      bigMargin
      analyticsLocationCall="PDP"
    />
  );
}
