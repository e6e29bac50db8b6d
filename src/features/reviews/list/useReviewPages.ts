import uniqBy from 'lodash/uniqBy';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { VellsException } from '@/core/errors';
import type { Review, ReviewStatistics } from '@/data/reviewRecords';
import { bazaarvoice } from '@/data/reviews';
import {
  countSelectedFilters,
  getReviewQuery,
  noFilters,
  REVIEW_LIMIT,
  REVIEW_LIMIT_V2,
  type ReviewCounts,
  type ReviewFilters,
} from '../model/filters';
import { sortAndReturnRatingDistribution } from '../model/snapshot';
import { type ReviewSort, ReviewSortValues } from '../model/sorts';

type Query = { filters: ReviewFilters; sort: ReviewSort };
type Pages = { reviews: Review[]; page: number; total: number; counts?: ReviewCounts };
const noPages: Pages = { reviews: [], page: 0, total: 0 };
type ReviewPagesOptions = { pc9?: string; contentLocale?: string; isEnhanced: boolean };

/** The summary covers all reviews of the product in the shopper's language, regardless of the selected filters. */
const summarise = (statistics?: ReviewStatistics) => ({
  ratingDistribution: sortAndReturnRatingDistribution(statistics?.ratingDistribution),
  fitAverageRating: statistics?.dimensionAverages.find(({ id }) => id === 'Fit')?.averageRating,
});

/** Loads the filtered and sorted reviews of a product page by page. */
export function useReviewPages({ pc9, contentLocale, isEnhanced }: ReviewPagesOptions) {
  const limit = isEnhanced ? REVIEW_LIMIT_V2 : REVIEW_LIMIT;
  const [query, setQuery] = useState<Query>({ filters: noFilters, sort: ReviewSortValues[0] });
  const [pages, setPages] = useState(noPages);
  const [summary, setSummary] = useState<ReturnType<typeof summarise>>();
  const [isLoading, setIsLoading] = useState(true);
  const [failure, setFailure] = useState<{ page: number; error: VellsException }>();
  const [retries, setRetries] = useState(0);
  const latestRequest = useRef(0);

  async function load(page: number, { filters, sort } = query) {
    latestRequest.current += 1;
    const thisRequest = latestRequest.current;
    setIsLoading(true);
    setFailure(undefined);
    const reviewQuery = {
      ...getReviewQuery(pc9, contentLocale, filters),
      sort: sort.value,
      filteredStats: 'Reviews' as const,
    };
    const answer = await bazaarvoice
      .fetchReviewDetails({ ...reviewQuery, page, limit })
      .catch((error: VellsException) => ({ page, error }));
    // Ignores the answer if a newer request has started in the meantime, for example after a change of the filters.
    if (thisRequest !== latestRequest.current) return;
    setIsLoading(false);
    if ('error' in answer) {
      // Removes the old reviews, because they do not match the new filters.
      if (page === 1) setPages(noPages);
      return setFailure(answer);
    }
    const [reviewPage] = answer;
    if (!reviewPage) return;
    const { reviews, filteredStatistics, statistics, total } = reviewPage;
    setPages((before) => ({
      // Removes duplicates. If a new review was posted after the previous page was loaded, this page starts with a
      // review that is already in the list.
      reviews: page === 1 ? reviews : uniqBy([...before.reviews, ...reviews], 'id'),
      page,
      total,
      counts: { filteredStatistics, statistics },
    }));
    if (countSelectedFilters(filters) === 0) setSummary((current) => current ?? summarise(filteredStatistics));
  }

  const loadFirstPage = useEffectEvent(() => load(1));
  useEffect(() => {
    void loadFirstPage();
  }, []);

  const choose = (change: Partial<Query>) => {
    const next = { ...query, ...change };
    setQuery(next);
    // Removes the counts, because they belong to the previous filters.
    setPages((before) => ({ ...before, counts: undefined }));
    void load(1, next);
  };
  const isComplete = pages.page * limit >= pages.total;
  return {
    ...query,
    ...pages,
    summary,
    isLoading,
    failure: failure?.error,
    choose,
    loadMore: () => {
      if (!isLoading && !failure && !isComplete) void load(pages.page + 1);
    },
    retry: () => {
      setRetries(retries + 1);
      return load(failure?.page ?? 1);
    },
    /**
     * The number of retries. When it changes, the photos are requested again too, because they have probably failed
     * together with the reviews.
     */
    retries,
  };
}
