import { extractPC9FromPC13 } from '@/commerce/sizes';
import { bazaarVoiceEnabled } from '@/core/featureFlags';
import { getLocaleLanguage } from '@/core/language';
import { bazaarvoice } from '@/data/reviews';
import { getReviewQuery } from './model/filters';

/** The newest reviews of a product in the shopper's language. `code` is the code of a colour or of a size. */
export async function fetchRecentReview(code: string, limit: number) {
  if (!bazaarVoiceEnabled()) return [];
  const ids = extractPC9FromPC13(code);
  const query = getReviewQuery(ids, getLocaleLanguage());
  return bazaarvoice.fetchReviewDetails({ ...query, page: 1, limit, filteredStats: 'Reviews' });
}
