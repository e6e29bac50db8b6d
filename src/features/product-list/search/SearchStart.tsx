import { useEffect, useState } from 'react';
import { getCancelTokenSource } from '@/commerce/productList';
import {
  popularProductsImpressionAnalytics,
  popularProductsInteractionAnalytics,
  topSearchImpressionAnalytics,
  topSearchInteractionAnalytics,
} from '@/core/analytics/search';
import { createAndLogVellsError, HttpClientErrorCodes } from '@/core/errors';
import { vellsDataSource } from '@/data';
import type { PopularProduct } from '@/data/product';
import { ScrollView } from '@/platform/ui';
import { openDeeplink } from '@/ui/links';
import { PopularProducts } from './PopularProducts';
import { TopSearches } from './TopSearches';

const maxProducts = 5;

/** Top searches and popular products, shown before the first search. */
export function SearchStart({ search }: { search: (text: string) => unknown }) {
  const [topSearches, setTopSearches] = useState<string[]>([]);
  const [products, setProducts] = useState<PopularProduct[]>([]);

  useEffect(() => {
    const source = getCancelTokenSource();
    const options = { requestCancelToken: source.token };
    const fail = (devNote: string) => (error: unknown) => void createAndLogVellsError({ error, devNote });
    vellsDataSource.product.fetchTopSearches(options).then(({ mostSearched }) => {
      if (mostSearched.length === 0) return;
      setTopSearches(mostSearched);
      void topSearchImpressionAnalytics(mostSearched);
    }, fail('Error fetching top searches'));
    vellsDataSource.product.fetchPopularProducts(options).then(({ popularProducts }) => {
      if (popularProducts.length === 0) return;
      const firstProducts = popularProducts.slice(0, maxProducts);
      setProducts(firstProducts);
      void popularProductsImpressionAnalytics(firstProducts);
    }, fail('Error fetching popular products'));
    return () => source.cancel(HttpClientErrorCodes.RequestCancelled);
  }, []);

  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      <TopSearches
        topSearches={topSearches}
        onSelect={(text) => {
          void topSearchInteractionAnalytics(text, topSearches);
          search(text);
        }}
      />
      <PopularProducts
        products={products}
        onSelect={(productId) => {
          void popularProductsInteractionAnalytics(productId, products);
          void openDeeplink(`/shop/product/${productId}`);
        }}
      />
    </ScrollView>
  );
}
