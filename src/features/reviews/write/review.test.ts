import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { emptyReview, type ReviewValues, reviewFields, toReviewRequest, validationFormSchema } from './review';

const exampleReview: ReviewValues = {
  ...emptyReview,
  overallRating: 0,
  reviewTitle: 'Great',
  review: 'x'.repeat(50),
  name: 'ada',
  email: 'ada@example.com',
  submitting: true,
};

const getInvalidFields = (change: Partial<ReviewValues>) =>
  validationFormSchema(tr)
    .validate({ ...exampleReview, ...change })
    .then(
      () => [],
      ({ inner }: { inner: { path: string }[] }) => inner.map(({ path }) => path),
    );

test.each<[string, Partial<ReviewValues>, string[]]>([
  ['a complete form with five stars, which have the index 0', {}, []],
  ['no stars', { overallRating: '' }, ['overallRating']],
  ['a title that contains only spaces', { reviewTitle: '  ' }, ['reviewTitle']],
  ['a long title', { reviewTitle: 'x'.repeat(51) }, ['reviewTitle']],
  ['a text that is only long enough because of its spaces', { review: `${'x'.repeat(49)}   ` }, ['review']],
  ['terms that are not accepted', { submitting: false }, ['submitting']],
])('the form refuses the right fields: %s', async (_case, change, fields) => {
  expect(await getInvalidFields(change)).toEqual(fields);
});

test('unanswered questions are not sent with a default answer', () => {
  const request = toReviewRequest(exampleReview, '1000000010M', ['photo']);
  expect(request).toMatchObject({ productId: '100000001', rating: 5, additionalRatings: {}, photos: ['photo'] });
  expect(request.additionalFields).toMatchObject({ employee: '', age: '' });
  const answered = toReviewRequest({ ...exampleReview, overallRating: 4, fit: 4, employee: false });
  expect(answered).toMatchObject({
    rating: 1,
    additionalRatings: { fit: '4' },
    additionalFields: { employee: 'false' },
  });
});

test.each([
  ['vka_local', 'en-US', '160-180'],
  ['vke_local', 'en-GB', '72,5-82'],
])('%s: reviewers choose their weight in local units', async (env, locale, label) => {
  enterEnvironment(env);
  await tr.setLocale(locale);
  expect(reviewFields(tr).weight).toContainEqual({ label, value: '160to180' });
});
