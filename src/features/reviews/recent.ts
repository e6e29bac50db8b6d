import { extractPC9FromPC13 } from '@/commerce/sizes';
import { bazaarVoiceEnabled } from '@/core/featureFlags';
import { getLocaleLanguage } from '@/core/language';
import { bazaarvoice } from '@/data/reviews';
import { getLocaleFilterParam, getProductFilterParam } from './filters';

/** The newest reviews of a product in the language of the person, who may have chosen any of its sizes. */
export async function fetchRecentReview(code: string, limit: number) {
  if (!bazaarVoiceEnabled()) return [];
  const ids = extractPC9FromPC13(code);
  const filter = [getProductFilterParam(ids), getLocaleFilterParam(getLocaleLanguage())];
  return bazaarvoice.fetchReviewDetails({ ids, page: 1, limit, filter, filteredStats: 'Reviews' });
}

export type RecentReviews = Awaited<ReturnType<typeof fetchRecentReview>>[number];
