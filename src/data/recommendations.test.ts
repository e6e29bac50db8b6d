import { BaseStore } from '@/core/baseStore';
import { vellsDataSource } from '.';
import { withBackEnd } from './testing';

withBackEnd();
const { cart, misc, recommendation } = vellsDataSource;

test('similar products have prices in the currency of the chosen country', async () => {
  const currencies: (string | undefined)[] = [];
  for (const isoCode of ['US', 'CA']) {
    BaseStore.setBaseStore(await misc.fetchBaseStore({ isoCode }));
    await cart.fetchCart();
    const { data } = await recommendation.fetchPDPRecommendation({ pc9s: ['100370006'] });
    currencies.push(data.getSimilarRecos?.[0]?.productDetail.isocode);
  }
  expect(currencies).toEqual(['USD', 'CAD']);
});
