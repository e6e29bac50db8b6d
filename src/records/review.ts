export type Photo = {
  Id: string;
  Caption: string;
  Sizes: Record<'normal' | 'thumbnail' | 'large', { Url: string }>;
};

/** The reviewer's answer to a further question of the review form, for example how the product fits. */
export type Answer = { Id: string; Value: string; ValueLabel: string; DimensionLabel: string };

/** The rating of one aspect of a product, on a scale between two extremes. */
export type Dimension = {
  Id: string;
  Label: string;
  MinLabel: string;
  MaxLabel: string;
  Value: number;
  ValueLabel: string | null;
  ValueRange: number;
};

export type Review = {
  Id: string;
  ProductId: string;
  Title: string;
  ReviewText: string;
  Rating: number;
  UserNickname: string;
  UserLocation?: string;
  IsRecommended: boolean | null;
  IsSyndicated: boolean;
  SyndicationSource?: { Name: string; LogoImageUrl: string };
  Badges: Record<string, { BadgeType: string }>;
  /** In ISO 8601 format. */
  SubmissionTime: string;
  TotalPositiveFeedbackCount: number;
  TotalNegativeFeedbackCount: number;
  TotalInappropriateFeedbackCount: number;
  ContextDataValues: Record<string, Answer>;
  SecondaryRatings: Record<string, Dimension>;
  Photos: Photo[];
};

export type ReviewStatistics = {
  AverageOverallRating: number | null;
  TotalReviewCount: number;
  RecommendedCount: number;
  NotRecommendedCount: number;
  RatingDistribution: { RatingValue: number; Count: number }[];
  ContextDataDistribution: Record<string, { Id: string; Label: string; Values: { Value: string; Count: number }[] }>;
  SecondaryRatingsAverages: Record<string, Omit<Dimension, 'Value' | 'ValueLabel'> & { AverageRating: number }>;
};

export type ReviewList = {
  Results: Review[];
  Includes: {
    Products?: Record<
      string,
      { Id: string; Name: string; ReviewStatistics: ReviewStatistics; FilteredReviewStatistics: ReviewStatistics }
    >;
  };
  Offset: number;
  Limit: number;
  TotalResults: number;
  HasErrors: boolean;
  Errors: ReviewError[];
};

export type QuestionList = {
  Results: Question[];
  Includes: { Answers: Record<string, GivenAnswer> };
  TotalResults: number;
};

type FeedbackCounts = Record<
  'TotalFeedbackCount' | 'TotalPositiveFeedbackCount' | 'TotalNegativeFeedbackCount',
  number
>;

export type Question = FeedbackCounts & {
  Id: string;
  ProductId: string;
  UserNickname: string;
  UserLocation?: string;
  QuestionSummary: string;
  QuestionDetails: string;
  AnswerIds: string[];
  SubmissionTime: string;
};

export type GivenAnswer = FeedbackCounts & {
  Id: string;
  UserNickname: string;
  UserLocation?: string;
  AnswerText: string;
  SubmissionTime: string;
};

export type ReviewError = { Message: string; Code: string };

export type ReviewSubmission = {
  /** Reasons why the service has refused a field. `Errors` contains only the other reasons. */
  FormErrors?: { FieldErrors?: Record<string, ReviewError> };
  Review?: Partial<Review>;
  SubmissionId: string | null;
  TypicalHoursToPost: number | null;
  HasErrors: boolean;
  Errors: ReviewError[];
};

export type PhotoUpload = { Photo?: Photo; HasErrors: boolean; Errors: ReviewError[] };
