import { useEffect, useState } from 'react';
import { productRecommendationsEnabled } from '@/core/featureFlags';
import { isVka } from '@/env';
import { trKeys, useTr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { useAppSelector } from '@/store';
import { CarouselComponent, type RecommendedProduct } from '@/ui/products';
import { bagEdition } from '../editions';

type Props = { componentId: string; entries: CartEntry[] };

/** Products that other shoppers have bought together with those in the bag. */
export function AlsoBought({ componentId, entries }: Props) {
  const tr = useTr();
  const isOn = useAppSelector(productRecommendationsEnabled);
  /** Undefined until the service has answered. */
  const [products, setProducts] = useState<RecommendedProduct[]>();
  const codes = entries.map(({ product }) => product.code).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the recommendations depend on the products only
  useEffect(() => {
    if (!isOn || !codes) return;
    let isWanted = true;
    bagEdition()
      .recommend?.(entries)
      .then(
        (recommendations) => isWanted && setProducts(recommendations),
        () => isWanted && setProducts((current) => current ?? []),
      );
    return () => {
      isWanted = false;
    };
  }, [isOn, codes]);

  // Until the service has answered, the Americas show the carousel with grey boxes, and the other editions hide it.
  if (!isOn || !(products ? products.length > 0 : isVka)) return null;
  return (
    <CarouselComponent
      bigMargin
      fullScreen={false}
      title={tr.string(trKeys.Recommendation.CUSTOMER_ALSO_BOUGHT)}
      // Existing analytics reports use this English title, so it is not translated.
      analyticsTitle="CUSTOMER ALSO BOUGHT"
      products={products}
      componentId={componentId}
      maxLength={8}
      analyticsLocationCall="Cart"
    />
  );
}
