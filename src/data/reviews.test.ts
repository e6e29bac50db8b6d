import { bazaarvoice } from './reviews';
import { withBackEnd } from './testing';

jest.mock('./request', () => ({ ...jest.requireActual('./request'), orderTimeout: 100 }));

const { next } = withBackEnd();

test('sending a review fails if the service does not answer, so that the shopper can try again', async () => {
  await next({ route: '*submitreview*', delay: 1000 });
  const review = { actionType: 'Submit', productId: '100370006', rating: 5, reviewText: 'Good' } as const;
  await expect(bazaarvoice.writeReview(review)).rejects.toMatchObject({ code: 'ECONNABORTED' });
});
