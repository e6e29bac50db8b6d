import { filterImages } from '@/commerce/images';
import { getLocaleLanguage } from '@/core/language';
import { fetchRecentReview } from '@/features/reviews';
import { useAppSelector } from '@/store';
import type { PageProduct } from '../model/product';
import { useLoadedValue } from './useLoadedValue';

const maxReviews = 5;

/** The newest reviews of the product. `reviewed` holds the props of the review screens. */
export function useReviews(product: PageProduct, isProductLoaded: boolean) {
  const { code: pc9, name = '', colorName = '', galleryImageList } = product;
  const contentLocale = useAppSelector(() => getLocaleLanguage());
  // The key contains the language, because the language may change when the member's profile has loaded.
  const reviewPage = useLoadedValue(isProductLoaded ? `${pc9} ${contentLocale}` : undefined, () =>
    fetchRecentReview(pc9, maxReviews),
  )?.[0];
  const statistics = reviewPage?.filteredStatistics;
  const reviewed = {
    pc9,
    // Absent until the reviews have loaded.
    rating: reviewPage && (statistics?.averageRating ?? 0),
    reviewCount: reviewPage && (statistics?.reviewCount ?? 0),
    contentLocale,
    productName: name,
    colorName,
    imageUrl: filterImages(galleryImageList?.galleryImage)[0]?.url ?? '',
  };
  return { reviewed, recent: reviewPage?.reviews ?? [], fit: statistics?.dimensionAverages[0]?.averageRating };
}
