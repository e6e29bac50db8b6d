import type { ReviewStatistics } from '@/data/reviewRecords';

type StarCount = ReviewStatistics['ratingDistribution'][number];

/** The counts from 5 stars down to 1 star. If the service sends no count for a number of stars, the count is 0. */
export const sortAndReturnRatingDistribution = (distribution: StarCount[] = []): StarCount[] =>
  [5, 4, 3, 2, 1].map((value) => distribution.find((starCount) => starCount.value === value) ?? { value, count: 0 });
