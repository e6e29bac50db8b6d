import { credentialStore } from '@/core/credentialStore';
import { merakDataSource, vellsDataSource } from '..';
import { withBackEnd } from '../testing';

const { log, next } = withBackEnd('merak_local');

test('India’s edition asks its own services, and a guest is not taken for the member before', async () => {
  const { cms, product, resetPassword } = vellsDataSource;
  await credentialStore.setCustomerId('7/8');
  await product.fetchSuggestedSearch({ keyword: 'jeans' });
  await cms.fetchDiscover();
  await cms.fetchLandingPage('trucker');
  await resetPassword.resetUserPassword({ email: 'sam@example.com' });
  await product.fetchProductInStockNotification({ productId: '1', email: 'a b@example.com' }).catch(() => {});
  const asked = (await log('/')).map(({ path }) => path);
  expect(asked).toEqual(
    expect.arrayContaining([
      '/omni-ecom-mobile-exp-api/v1/VellIN/products/suggestions',
      '/mule/vma/cms/v2/vell-vma-ama/online-live',
      '/mule/vma/cms/v1/vell-zoz/online-live',
      '/omni-ecom-mobile-exp-api/v1/VellIN/login/pw/request',
      '/omni-ecom-mobile-exp-api/v1/VellIN/users/anonymous/products/1/notify/a%20b@example.com/',
    ]),
  );
});

test('an account that an earlier try has opened is signed in to, with its own password', async () => {
  const { auth } = merakDataSource;
  const account = { username: 'ira@example.com', newPassword: 'Cotton-2026', firstName: 'Ira', lastName: 'Rao' };
  const { customerId } = await auth.register(account);
  await expect(auth.register(account)).resolves.toEqual({ customerId });
  const other = { ...account, newPassword: 'Linen-2026' };
  await expect(auth.register(other)).rejects.toMatchObject({ errorType: 'DuplicateUsername' });
});

test('every second page of a list has later ones made ready', async () => {
  const { fetchProductList } = vellsDataSource.product;
  const before = (await log('getProductCategories')).length;
  await fetchProductList({ keyword: 'jeans', currentPage: 1 });
  await fetchProductList({ keyword: 'jeans', currentPage: 2 });
  await new Promise((resolve) => setTimeout(resolve, 300));
  const asked = (await log('getProductCategories')).slice(before);
  expect(asked.map(({ query }) => new URLSearchParams(query).get('currentPage')).sort()).toEqual(['1', '2', '5', '6']);
});

test('a list of wishes that the connection has opened twice by itself is the one that is read later', async () => {
  const { auth, favorites } = merakDataSource;
  await auth.login({ username: 'nina@example.com', password: 'Cotton-2026' });
  await next({ route: 'POST *product-lists', repeat: true, body: { id: 'the second one' } });
  const [opened] = (await favorites.fetchWishlist()).data;
  await favorites.addFavorite({ wishlistId: opened?.id ?? '', productCode: '10037000602830', Qty: 1 });
  expect((await favorites.fetchWishlist()).data).toMatchObject([{ entries: [{ productId: '10037000602830' }] }]);
});
