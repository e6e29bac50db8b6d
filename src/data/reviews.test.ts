import { bazaarvoice } from './reviews';
import { withBackEnd } from './testing';

jest.mock('./request', () => ({ ...jest.requireActual('./request'), orderTimeout: 100 }));

const { next } = withBackEnd();

test('a refused review comes with the reason for each field', async () => {
  const review = { actionType: 'Submit', productId: '100370006', rating: 5, reviewText: 'Good' } as const;
  const reason = { message: 'Your review is too short.', code: 'ERROR_FORM_TOO_SHORT' };
  expect((await bazaarvoice.writeReview(review)).errors).toContainEqual(reason);
});

test('sending a review fails if the service does not answer, so that the shopper can try again', async () => {
  await next({ route: '*submitreview*', delay: 1000 });
  const review = { actionType: 'Submit', productId: '100370006', rating: 5, reviewText: 'Good' } as const;
  await expect(bazaarvoice.writeReview(review)).rejects.toMatchObject({ code: 'ECONNABORTED' });
});
