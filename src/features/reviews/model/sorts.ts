import { trKeys } from '@/i18n';

const { Reviews } = trKeys;

/** The sort orders for reviews. The first is the default. */
export const ReviewSortValues = [
  { id: 'sortByMostRecent', label: Reviews.MOST_RECENT, value: 'SubmissionTime:Desc', type: 'most_recent' },
  { id: 'sortByMostHelpful', label: Reviews.MOST_HELPFUL, value: 'Helpfulness:Desc', type: 'most_helpful' },
  { id: 'sortByRatingDesc', label: Reviews.RATING_DESC, value: 'Rating:Desc', type: 'rating_descending' },
  { id: 'sortByRatingAsc', label: Reviews.RATING_ASC, value: 'Rating:Asc', type: 'rating_ascending' },
] as const;

export type ReviewSort = (typeof ReviewSortValues)[number];
