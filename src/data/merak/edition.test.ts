import { credentialStore } from '@/core/credentialStore';
import { vellsDataSource } from '..';
import { withBackEnd } from '../testing';

const { log } = withBackEnd('merak_local');

test('India’s edition uses its own services, and does not send the last member’s id for a guest', async () => {
  const { cms, product, resetPassword } = vellsDataSource;
  await credentialStore.setCustomerId('7/8');
  await product.fetchSuggestedSearch({ keyword: 'jeans' });
  await cms.fetchDiscover();
  await cms.fetchLandingPage('trucker');
  await resetPassword.resetUserPassword({ email: 'sam@example.com' });
  await product.fetchProductInStockNotification({ productId: '1', email: 'a b@example.com' }).catch(() => {});
  const paths = (await log('/')).map(({ path }) => path);
  expect(paths).toEqual(
    expect.arrayContaining([
      '/omni-ecom-mobile-exp-api/v1/VellIN/products/suggestions',
      '/mule/vma/cms/v2/vell-vma-ama/online-live',
      '/mule/vma/cms/v1/vell-zoz/online-live',
      '/omni-ecom-mobile-exp-api/v1/VellIN/login/pw/request',
      '/omni-ecom-mobile-exp-api/v1/VellIN/users/anonymous/products/1/notify/a%20b@example.com/',
    ]),
  );
  // India stores e-mail preferences in the member record, so the app must not call the mailing service.
  expect(paths.join()).not.toMatch(/ccm/);
});

test('loading page 2 of a product list also prefetches pages 5 and 6', async () => {
  const { fetchProductList } = vellsDataSource.product;
  const before = (await log('getProductCategories')).length;
  await fetchProductList({ keyword: 'jeans', currentPage: 1 });
  await fetchProductList({ keyword: 'jeans', currentPage: 2 });
  await new Promise((resolve) => setTimeout(resolve, 300));
  const calls = (await log('getProductCategories')).slice(before);
  expect(calls.map(({ query }) => new URLSearchParams(query).get('currentPage')).sort()).toEqual(['1', '2', '5', '6']);
});
