import type {
  Dimension,
  GivenAnswer,
  Photo,
  Question,
  QuestionList,
  Review as ReviewRecord,
  ReviewSubmission,
  ReviewStatistics as StatisticsRecord,
} from '@/records/review';

type Author = Pick<ReviewRecord, 'UserLocation' | 'UserNickname'>;
const toUser = ({ UserLocation, UserNickname }: Author) => ({
  location: UserLocation || undefined,
  name: UserNickname,
});

const toPhoto = ({ Id, Caption, Sizes }: Partial<Photo>) => {
  const source = (size: keyof Photo['Sizes']) => ({ uri: Sizes?.[size]?.Url || '' });
  return {
    id: Id || '',
    caption: Caption || '',
    normal: source('normal'),
    thumbnail: source('thumbnail'),
    large: source('large'),
  };
};

const toDimension = ({ Id, Label, MinLabel, MaxLabel }: Pick<Dimension, 'Id' | 'Label' | 'MinLabel' | 'MaxLabel'>) => ({
  id: Id,
  label: Label,
  minLabel: MinLabel,
  maxLabel: MaxLabel,
});

export const toReview = (record: ReviewRecord) => ({
  id: record.Id,
  title: record.Title,
  text: record.ReviewText,
  rating: record.Rating,
  user: toUser(record),
  isRecommended: record.IsRecommended,
  isSyndicated: record.IsSyndicated,
  syndicationSource: record.SyndicationSource,
  badges: record.Badges,
  created: record.SubmissionTime,
  totalPositiveFeedbackCount: record.TotalPositiveFeedbackCount,
  totalNegativeFeedbackCount: record.TotalNegativeFeedbackCount,
  totalInappropriateFeedbackCount: record.TotalInappropriateFeedbackCount,
  /** What the reviewers say about themselves. */
  context: Object.values(record.ContextDataValues).map(({ Id, DimensionLabel, Value, ValueLabel }) => ({
    id: Id,
    label: DimensionLabel,
    value: Value,
    valueLabel: ValueLabel,
  })),
  dimensions: Object.values(record.SecondaryRatings).map((rating) => ({
    ...toDimension(rating),
    value: rating.Value,
    valueLabel: rating.ValueLabel,
  })),
  photos: record.Photos.map(toPhoto),
});

export const toStatistics = (id: string, record: StatisticsRecord) => {
  const answers = record.RecommendedCount + record.NotRecommendedCount;
  return {
    id,
    averageRating: record.AverageOverallRating,
    reviewCount: record.TotalReviewCount,
    recommendedRatio: answers ? record.RecommendedCount / answers : 0,
    ratingDistribution: record.RatingDistribution.map(({ RatingValue, Count }) => ({
      value: RatingValue,
      count: Count,
    })),
    contextDistributions: Object.values(record.ContextDataDistribution).map(({ Id, Label, Values }) => ({
      id: Id,
      label: Label,
      values: Values.map(({ Value, Count }) => ({ value: Value, count: Count })),
    })),
    dimensionAverages: Object.values(record.SecondaryRatingsAverages).map((average) => ({
      ...toDimension(average),
      averageRating: average.AverageRating,
    })),
  };
};

export type Review = ReturnType<typeof toReview>;
export type ReviewPhoto = ReturnType<typeof toPhoto>;
export type ReviewStatistics = ReturnType<typeof toStatistics>;

const toFeedback = (record: Question | GivenAnswer) => ({
  total: record.TotalFeedbackCount,
  positive: record.TotalPositiveFeedbackCount,
  negative: record.TotalNegativeFeedbackCount,
});

const toAnswer = (record: GivenAnswer) => ({
  id: record.Id,
  user: toUser(record),
  text: record.AnswerText,
  feedback: toFeedback(record),
  created: record.SubmissionTime,
});

export const toQuestion = (record: Question, answers: QuestionList['Includes']['Answers']) => ({
  id: record.Id,
  user: toUser(record),
  text: record.QuestionDetails,
  summary: record.QuestionSummary,
  answers: record.AnswerIds.map((id) => toAnswer(answers[id] as GivenAnswer)),
  feedback: toFeedback(record),
  created: record.SubmissionTime,
});

export function toSubmission({
  Review,
  HasErrors,
  SubmissionId,
  TypicalHoursToPost,
  Errors,
  FormErrors,
}: Partial<ReviewSubmission>) {
  if (!Review && !HasErrors) throw new Error('Incorect write review response type.');
  return {
    review: Review && {
      rating: Review.Rating,
      title: Review.Title,
      isRecommended: Review.IsRecommended,
      created: Review.SubmissionTime,
      text: Review.ReviewText,
    },
    hasErrors: Boolean(HasErrors),
    submissionId: SubmissionId || '',
    hoursToPost: TypicalHoursToPost,
    errors: [...(Errors ?? []), ...Object.values(FormErrors?.FieldErrors ?? {})].map(({ Message, Code }) => ({
      message: Message || '',
      code: Code,
    })),
  };
}
