import type { ReviewStatistics } from '@/data/reviewRecords';

type Count = ReviewStatistics['ratingDistribution'][number];

/** A count for each number of stars, from 5 down to 1, whatever the service has left out. */
export const sortAndReturnRatingDistribution = (distribution: Count[] = []): Count[] =>
  [5, 4, 3, 2, 1].map((value) => distribution.find((one) => one.value === value) ?? { value, count: 0 });
