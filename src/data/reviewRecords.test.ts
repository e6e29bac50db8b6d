import type { Review, ReviewStatistics } from '@/records/review';
import { toReview, toStatistics } from './reviewRecords';

test.each([undefined, null])('a review of which %s is told beside the text can be read', (nothing) => {
  const told = { Id: '1', ReviewText: 'Fits well', ContextDataValues: nothing, SecondaryRatings: nothing };
  const review = toReview({ ...told, Photos: nothing } as unknown as Review);
  expect(review).toMatchObject({ text: 'Fits well', context: [], dimensions: [], photos: [] });
  const counted = { TotalReviewCount: 1, RatingDistribution: nothing, SecondaryRatingsAverages: nothing };
  const statistics = toStatistics('1', {
    ...counted,
    ContextDataDistribution: { Height: { Id: 'Height', Values: nothing } },
  } as unknown as ReviewStatistics);
  expect(statistics).toMatchObject({ reviewCount: 1, ratingDistribution: [], contextDistributions: [{ values: [] }] });
});
