import { createAndLogVellsError } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { KLNetwork } from '@/core/network';
import { env } from '@/env';
import type { HttpResponse } from '@/platform/http';
import { photos } from '@/platform/photos';
import type { PhotoUpload, QuestionList, ReviewList, ReviewStatistics, ReviewSubmission } from '@/records/review';
import { orderTimeout, validateResponse } from './request';
import { toQuestion, toReview, toStatistics, toSubmission } from './reviewRecords';

type Ids = string | string[];
type Params = Record<string, unknown>;

export type ReviewDetailsQuery = {
  /** Only the first id is used. */
  ids: Ids;
  /** The first page is 1. */
  page?: number;
  limit?: number;
  /** For example "HasPhotos:eq:true". */
  filter?: string | string[];
  filteredStats?: 'Reviews';
  /** For example "Rating:Desc". */
  sort?: string;
};

export type WriteReviewRequest = {
  actionType: 'Submit' | 'Preview';
  productId: string;
  rating: number;
  reviewText: string;
  title?: string;
  agreedToTermsAndConditions?: boolean;
  campaignId?: string;
  isRecommended?: boolean;
  user?: string;
  userEmail?: string;
  userId?: string;
  userLocation?: string;
  userNickname?: string;
  additionalFields?: Params;
  additionalRatings?: Params;
  /** URLs returned by `uploadPhoto`. */
  photos?: string[];
};

export type ReviewFeedbackRequest = {
  contentId: string;
  feedbackType: 'helpfulness' | 'inappropriate';
  /** Only for "helpfulness". */
  vote?: 'positive' | 'negative';
};

let network: KLNetwork | undefined;

function getNetwork() {
  const { endpoint, passkey, apiversion = '5.4' } = env.app.bazaarVoice;
  // Android has no default timeout. This one is long, because photos take time to upload.
  network ??= new KLNetwork({ baseURL: endpoint, params: { apiversion, passkey }, timeout: orderTimeout });
  return network;
}

async function readReply<Reply>(
  request: Promise<HttpResponse<Reply>>,
  hasKeys?: (keyof Reply & string)[],
): Promise<Reply> {
  const response = await request;
  return validateResponse(response, { isAnswer: isRecord(response.data), hasKeys });
}

const get = <Reply extends { Results: unknown }>(path: string, params: Params) =>
  readReply(getNetwork().get<Reply>(path, { params }), ['Results']);
const post = <Reply>(path: string, params: Params) => readReply(getNetwork().post<Reply>(path, undefined, { params }));

const firstOf = (ids: Ids) => [ids].flat()[0] ?? '';

const encodeStrictly = (value: unknown) =>
  encodeURIComponent(String(value)).replace(/[!'()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`);

/**
 * For the review list, the service expects several values as repeated keys ("a=1&a=2"), and all special characters
 * encoded.
 */
const serialize = (params: Params) =>
  Object.entries(params)
    .flatMap(([name, value]) => [value].flat().map((item) => [name, item] as const))
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${encodeStrictly(value)}`)
    .join('&');

const withPrefix = (prefix: string, values: Params = {}) =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [`${prefix}_${name}`, value]));

/** The third-party service for product reviews and questions. */
export const bazaarvoice = {
  async fetchReviewDetails({ ids, page, limit, filter, filteredStats, sort }: ReviewDetailsQuery) {
    const id = firstOf(ids);
    const Limit = limit || 10;
    const params = {
      Filter: filter ?? `ProductId:${id}`,
      Include: 'Products',
      Stats: 'Reviews',
      Limit,
      Sort: sort,
      Offset: page ? Limit * (page - 1) : undefined,
      FilteredStats: filteredStats,
    };
    const data = await readReply(
      getNetwork().get<ReviewList>('/data/reviews.json', { params, paramsSerializer: { serialize } }),
      ['Results'],
    );
    const product = data.Includes?.Products?.[id];
    return [
      {
        id,
        reviews: data.Results.map(toReview),
        statistics: product && toStatistics(product.Id, product.ReviewStatistics),
        filteredStatistics:
          product?.FilteredReviewStatistics && toStatistics(product.Id, product.FilteredReviewStatistics),
        page: data.Offset / data.Limit + 1,
        limit: data.Limit,
        total: data.TotalResults,
      },
    ];
  },

  async fetchReviewSummary(ids: Ids) {
    type Summary = Pick<ReviewStatistics, 'AverageOverallRating' | 'TotalReviewCount'>;
    type Reply = { Results: { ProductStatistics: { ProductId: string; ReviewStatistics: Summary } }[] };
    const params = { Filter: `ProductId:${[ids].flat().join()}`, Stats: 'Reviews' };
    const { Results } = await get<Reply>('/data/statistics.json', params);
    return Results.map(({ ProductStatistics: { ProductId, ReviewStatistics } }) => ({
      id: ProductId,
      averageRating: ReviewStatistics.AverageOverallRating,
      reviewCount: ReviewStatistics.TotalReviewCount,
    }));
  },

  async fetchReviewStatistics(ids: Ids) {
    type Reply = { Results: { Id: string; ReviewStatistics: ReviewStatistics }[] };
    const Filter = typeof ids === 'string' ? `id:${ids}` : ids.map((id) => `id:${id}`);
    const { Results } = await get<Reply>('/data/products.json', { Filter, Stats: 'Reviews' });
    return Results.map(({ Id, ReviewStatistics }) => toStatistics(Id, ReviewStatistics));
  },

  async fetchQuestions(ids: Ids) {
    const params = { Filter: `ProductId:${firstOf(ids)}`, Include: 'Answers' };
    const { Results, Includes } = await get<QuestionList>('/data/questions.json', params);
    return Results.map((question) => toQuestion(question, Includes.Answers));
  },

  /** The service expects a review in the query, not in the body. */
  async writeReview(request: WriteReviewRequest) {
    const params = {
      Action: request.actionType,
      ProductId: request.productId,
      Rating: request.rating,
      ReviewText: request.reviewText,
      AgreedToTermsAndConditions: request.agreedToTermsAndConditions,
      CampaignId: request.campaignId,
      IsRecommended: request.isRecommended,
      Title: request.title,
      User: request.user,
      UserEmail: request.userEmail,
      UserId: request.userId,
      UserLocation: request.userLocation,
      UserNickname: request.userNickname,
      ...withPrefix('AdditionalField', request.additionalFields),
      ...withPrefix('Rating', request.additionalRatings),
      ...Object.fromEntries((request.photos ?? []).map((url, at) => [`PhotoUrl_${at + 1}`, url])),
    };
    return toSubmission(await post<ReviewSubmission>('/data/submitreview.json', params));
  },

  /** Uploads a photo and returns its URL for use in a review. */
  async uploadPhoto(uri: string): Promise<string> {
    const form = new FormData();
    form.append('photo', await photos.fileOf(uri));
    const settings = { params: { ContentType: 'review' }, headers: { 'Content-Type': 'multipart/form-data' } };
    const { Photo } = await readReply(getNetwork().post<PhotoUpload>('/data/uploadphoto.json', form, settings));
    const url = Photo?.Sizes.normal.Url;
    // If the reply has no URL, the service has refused the file, for example because it is too large.
    if (!url) throw createAndLogVellsError({ devNote: 'The review service has not taken a photo' });
    return url;
  },

  submitFeedback: ({ contentId, feedbackType, vote }: ReviewFeedbackRequest) =>
    post<unknown>('/data/submitfeedback.json', {
      ContentId: contentId,
      ContentType: 'review',
      FeedbackType: feedbackType,
      Vote: vote,
    }),
};
