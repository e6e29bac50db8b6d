import { randomUUID } from 'node:crypto';
import type { ProductReviews } from '../../src/records/product.ts';
import type {
  PhotoUpload,
  QuestionList,
  Review,
  ReviewError,
  ReviewList,
  ReviewSubmission,
} from '../../src/records/review.ts';
import type { Style } from '../catalogue/catalogue.ts';
import { requireItem } from '../catalogue/routes.ts';
import { type Call, numberParameter, Refusal } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { requireAppHeaders } from '../members/session.ts';
import { reviewsOf, statisticsOf } from './reviews.ts';

const passkey = 'localreviews'.padEnd(45, '0');

function requirePasskey({ query }: Call) {
  if (query.get('passkey') === passkey) return;
  const error = { Message: 'The passKey provided is invalid.', Code: 'ERROR_PARAM_INVALID_API_KEY' };
  throw new Refusal(403, { HasErrors: true, Errors: [error] });
}

const filtersOf = ({ query }: Call): string[] => [...query.getAll('Filter'), ...query.getAll('Filter[]')];

/** Finds product codes in filters such as "ProductId:100000002", "ProductId:100000002,100000003" or "id:100000002". */
const requestedProductCodes = (call: Call): string[] =>
  filtersOf(call).flatMap((filter) => /^(?:ProductId|id):(?:eq:)?(.+)$/.exec(filter)?.[1]?.split(',') ?? []);

const styleOf = ({ shop }: Call, id: string): Style | undefined => shop.catalogue.findItem(id)?.style;

const filterChecks: Record<string, (review: Review, values: string[]) => boolean> = {
  rating: ({ Rating }, values) => values.includes(String(Rating)),
  hasphotos: ({ Photos }, values) => values.includes(String(Photos.length > 0)),
  contentlocale: (_, values) => values.some((value) => value.startsWith('EN')),
};

function passesFilter(review: Review, filter: string): boolean {
  const [, field = '', value = ''] = /^(\w+):(?:eq:)?(.*)$/.exec(filter) ?? [];
  const name = field.toLowerCase();
  const values = value.split(',');
  const context = /^contextdatavalue_(\w+)$/.exec(name)?.[1];
  if (!context) return filterChecks[name]?.(review, values) ?? true;
  return Object.values(review.ContextDataValues).some(
    ({ Id, Value }) => Id.toLowerCase() === context && values.includes(Value),
  );
}

const comparisons: Record<string, (a: Review, b: Review) => number> = {
  SubmissionTime: (a, b) => a.SubmissionTime.localeCompare(b.SubmissionTime),
  Helpfulness: (a, b) => a.TotalPositiveFeedbackCount - b.TotalPositiveFeedbackCount,
  Rating: (a, b) => a.Rating - b.Rating,
};

function sortReviews(reviews: readonly Review[], sort: string): Review[] {
  const [field = '', direction] = sort.split(':');
  const inOrder = reviews.toSorted(comparisons[field] ?? comparisons.SubmissionTime);
  return direction === 'Asc' ? inOrder : inOrder.reverse();
}

const withFullPhotoUrls = (origin: string, review: Review): Review => ({
  ...review,
  Photos: review.Photos.map(({ Sizes, ...photo }) => {
    const { normal, thumbnail, large } = Sizes;
    const full = ({ Url }: { Url: string }) => ({ Url: origin + Url });
    return { ...photo, Sizes: { normal: full(normal), thumbnail: full(thumbnail), large: full(large) } };
  }),
});

function listReviews(call: Call): ReviewList {
  requirePasskey(call);
  const { query } = call;
  const [id = ''] = requestedProductCodes(call);
  const style = styleOf(call, id);
  const all = style ? reviewsOf(style) : [];
  const matching = all.filter((review) => filtersOf(call).every((filter) => passesFilter(review, filter)));
  const Offset = Math.max(0, numberParameter(call, 'Offset', 0));
  const Limit = Math.min(100, Math.max(1, numberParameter(call, 'Limit', 10)));
  const Products = style && {
    [id]: {
      Id: id,
      Name: style.name,
      ReviewStatistics: statisticsOf(all),
      FilteredReviewStatistics: statisticsOf(matching),
    },
  };
  return {
    Results: sortReviews(matching, query.get('Sort') ?? '')
      .slice(Offset, Offset + Limit)
      .map((review) => withFullPhotoUrls(call.shop.origin, review)),
    Includes: query.get('Include') === 'Products' ? { Products } : {},
    Offset,
    Limit,
    TotalResults: matching.length,
    HasErrors: false,
    Errors: [],
  };
}

const requiredFields = ['ProductId', 'Rating', 'ReviewText', 'Title', 'UserNickname'];

function submitReview(call: Call): ReviewSubmission {
  requirePasskey(call);
  const { query, shop } = call;
  const text = query.get('ReviewText') ?? '';
  const FieldErrors: Record<string, ReviewError> = {};
  for (const field of requiredFields)
    if (!query.get(field))
      FieldErrors[field] = { Message: `You must enter a value for ${field}.`, Code: 'ERROR_FORM_REQUIRED' };
  if (text && text.length < 50)
    FieldErrors.ReviewText = { Message: 'Your review is too short.', Code: 'ERROR_FORM_TOO_SHORT' };
  const refused = { SubmissionId: null, TypicalHoursToPost: null, HasErrors: true };
  if (Object.keys(FieldErrors).length) return { ...refused, Errors: [], FormErrors: { FieldErrors } };
  // A reviewer cannot send the same review of a product twice.
  const reviewKey = JSON.stringify(['ProductId', 'UserEmail', 'ReviewText'].map((name) => query.get(name)));
  if (shop.submittedReviews.has(reviewKey)) {
    const duplicate = { Message: 'You have sent this review already.', Code: 'ERROR_DUPLICATE_SUBMISSION' };
    return { ...refused, Errors: [duplicate] };
  }
  shop.submittedReviews.add(reviewKey);
  return {
    Review: {
      Rating: Number(query.get('Rating')),
      Title: query.get('Title') ?? '',
      ReviewText: text,
      IsRecommended: query.get('IsRecommended') === 'true',
      SubmissionTime: new Date(shop.clock.now()).toISOString(),
    },
    SubmissionId: `submission-${shop.clock.now()}`,
    TypicalHoursToPost: 72,
    HasErrors: false,
    Errors: [],
  };
}

/** Accepts photos without storing them: new reviews are never published here. */
function acceptPhoto(call: Call): PhotoUpload {
  requirePasskey(call);
  if (!call.body.photo)
    return { HasErrors: true, Errors: [{ Message: 'You must send a photo.', Code: 'ERROR_FORM_REQUIRED' }] };
  const Id = randomUUID();
  const size = (name: string) => ({ Url: `${call.shop.origin}/photos/${Id}/${name}.jpg` });
  const Sizes = { normal: size('normal'), thumbnail: size('thumbnail'), large: size('large') };
  return { Photo: { Id, Caption: '', Sizes }, HasErrors: false, Errors: [] };
}

// biome-ignore format: a table
const questionSeeds = [
  { summary: 'Does it shrink?', details: 'I have to use a dryer. How much does it shrink?', answer: 'Wash cold and dry low: under three percent.' },
  { summary: 'Between two sizes', details: 'I am between two sizes. Which one should I take?', answer: 'For a close fit take the smaller one. The fabric gives a little.' },
];

function listQuestions(call: Call): QuestionList {
  requirePasskey(call);
  const [id = ''] = requestedProductCodes(call);
  const questions = styleOf(call, id) ? questionSeeds : [];
  const SubmissionTime = '2026-04-02T10:00:00.000Z';
  const feedback = { TotalFeedbackCount: 3, TotalPositiveFeedbackCount: 3, TotalNegativeFeedbackCount: 0 };
  return {
    Results: questions.map(({ summary, details }, i) => ({
      Id: `${id}-${i}`,
      ProductId: id,
      UserNickname: 'northbeach',
      QuestionSummary: summary,
      QuestionDetails: details,
      AnswerIds: [`${id}-${i}-answer`],
      SubmissionTime,
      ...feedback,
    })),
    Includes: {
      Answers: Object.fromEntries(
        questions.map(({ answer }, i) => {
          const Id = `${id}-${i}-answer`;
          return [Id, { Id, UserNickname: 'Vell’s', AnswerText: answer, SubmissionTime, ...feedback }];
        }),
      ),
    },
    TotalResults: questions.length,
  };
}

/** Returns the review statistics of each requested product. Unknown products are left out. */
const listReviewStatistics = (call: Call) => {
  requirePasskey(call);
  return requestedProductCodes(call).flatMap((Id) => {
    const style = styleOf(call, Id);
    return style ? { Id, ReviewStatistics: statisticsOf(reviewsOf(style)) } : [];
  });
};

export const reviewRoutes: Routes = {
  'GET /data/reviews.json': listReviews,
  'GET /data/questions.json': listQuestions,
  'GET /data/products.json': (call) => ({ Results: listReviewStatistics(call) }),
  'GET /data/statistics.json': (call) => ({
    Results: listReviewStatistics(call).map(({ Id, ReviewStatistics }) => ({
      ProductStatistics: { ProductId: Id, ReviewStatistics },
    })),
  }),
  'POST /data/uploadphoto.json': acceptPhoto,
  'POST /data/submitreview.json': submitReview,
  'POST /data/submitfeedback.json': (call) => {
    requirePasskey(call);
    const FeedbackType = call.query.get('FeedbackType');
    return { Feedback: { [FeedbackType ?? '']: { Vote: call.query.get('Vote') } }, HasErrors: false, Errors: [] };
  },
};

/** Besides the review service, the commerce API also returns reviews, in its own format. */
export const productReviewRoutes: Routes = {
  'GET /products/:product/reviews': (call): ProductReviews => {
    requireAppHeaders(call);
    return {
      reviews: reviewsOf(requireItem(call).style).map((review) => ({
        id: review.Id,
        headline: review.Title,
        comment: review.ReviewText,
        rating: review.Rating,
        date: review.SubmissionTime,
        alias: review.UserNickname,
      })),
    };
  },
};
