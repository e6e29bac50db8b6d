import type { ReviewList, ReviewSubmission } from '../../src/records/review.ts';
import { styles } from '../catalogue/styles.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { Phone } from '../testing.ts';
import { reviewsOf } from './reviews.ts';

let backEnd: BackEnd;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());

const reviewedStyle = styles.find((style) => reviewsOf(style).length > 20) ?? fail('Nothing has many reviews');
const reviewedCode = reviewedStyle.items.at(-1)?.code ?? '';
const accessFields = { apiversion: '5.4', passkey: 'localreviews'.padEnd(45, '0') };

const askReviewService = <Body>(method: string, path: string, query: [string, string][]) =>
  new Phone(backEnd).sendRequest<Body>(method, `${path}?${new URLSearchParams(query)}`, { site: 'reviews' });

const readReviews = (...query: [string, string][]) =>
  askReviewService<ReviewList>('GET', '/data/reviews.json', [
    ...Object.entries(accessFields),
    ['Filter', `ProductId:${reviewedCode}`],
    ['Filter', 'ContentLocale:EN*'],
    ['Include', 'Products'],
    ...query,
  ] as [string, string][]);

test('filtered statistics only count reviews that pass the filters, and the other statistics count all reviews', async () => {
  const { body } = await readReviews(['Filter', 'rating:eq:5,4'], ['Sort', 'Rating:Asc'], ['Limit', '7']);
  const { ReviewStatistics, FilteredReviewStatistics } =
    body.Includes.Products?.[reviewedCode] ?? fail('No statistics');
  expect(ReviewStatistics.TotalReviewCount).toBe(reviewsOf(reviewedStyle).length);
  expect(FilteredReviewStatistics.TotalReviewCount).toBe(body.TotalResults);
  expect(FilteredReviewStatistics.RatingDistribution.every(({ RatingValue }) => RatingValue > 3)).toBe(true);
  const stars = body.Results.map(({ Rating }) => Rating);
  expect(stars).toHaveLength(7);
  expect(stars).toEqual(stars.toSorted());
});

test('reviews can be filtered by what reviewers say about themselves', async () => {
  const { body } = await readReviews(['Filter', 'contextdatavalue_height:eq:56to60']);
  expect(body.Results.length).toBeGreaterThan(0);
  expect(body.Results.every(({ ContextDataValues }) => ContextDataValues.Height?.Value === '56to60')).toBe(true);
});

test('a complete review is accepted, but only once', async () => {
  const complete = {
    ...accessFields,
    ProductId: reviewedCode,
    Rating: '5',
    Title: 'Great',
    ReviewText: 'I have worn these for two months now and like them more each day.',
    UserNickname: 'ada',
  };
  const submit = async (review: Record<string, string>) =>
    (await askReviewService<ReviewSubmission>('POST', '/data/submitreview.json', Object.entries(review))).body;
  expect(await submit(complete)).toMatchObject({ HasErrors: false, Review: { Rating: 5, Title: 'Great' } });
  expect(await submit(complete)).toMatchObject({ HasErrors: true, Errors: [{ Code: 'ERROR_DUPLICATE_SUBMISSION' }] });
  expect(await submit({ ...complete, Title: '' })).toMatchObject({
    HasErrors: true,
    FormErrors: { FieldErrors: { Title: { Code: 'ERROR_FORM_REQUIRED' } } },
  });
});

test('reviews cannot be read without the API key', async () => {
  expect((await askReviewService('GET', '/data/reviews.json', [['Filter', `ProductId:${reviewedCode}`]])).status).toBe(
    403,
  );
});
