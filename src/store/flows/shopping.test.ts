import { VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { http } from '@/platform/http';
import { actionCreators } from '../actions';
import { chainActionCreators } from '../chains';
import { dataProp, hashData, requestResult } from '../selectors';
import { withStore } from '../testing';

const { client, dispatch, getState, next, log, reset } = withStore();
const { addresses, cart, cms, favorites, mySize, onboarding, orderHistory, productHash, productListHash, user } =
  chainActionCreators();

const jeans = '10037000602830';
const colourCode = '100370006';

const signIn = () => vellsDataSource.auth.login(member);
const getCart = () => getState().cart;
const getQuantities = () => getCart().data.entries?.map(({ quantity }) => quantity);

beforeEach(async () => {
  await vellsDataSource.auth.logout(false).catch(() => {});
  await reset();
  await vellsDataSource.auth.guestLogin();
  for (const slice of [actionCreators.cart, actionCreators.favorites, actionCreators.user]) slice.init(dispatch);
  await cart.fetchCart(dispatch);
});

test('a guest’s bag is kept after a sign-in', async () => {
  actionCreators.abandonment.setAbanonmentPDP(dispatch, [colourCode, '999990000']);
  const added = await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  expect(getCart()).toMatchObject({ data: { guid: added.guid }, miniCart: 1, hasPendingRequest: false });
  expect(getState().abandonment.ABANDONED_PDP).toEqual(['999990000']);
  await cart.changeCartItemQty(dispatch, { cartIndex: 0, newQty: 3 });
  expect(getQuantities()).toEqual([3]);

  await signIn();
  await cart.fetchCart(dispatch);
  expect(getQuantities()).toEqual([3]);
  expect(getCart().data.guid).not.toBe(added.guid);

  await cart.removeCartItem(dispatch, { cartIndex: 0 });
  expect(getCart()).toMatchObject({ data: { entries: [] }, miniCart: 0 });
});

test('a change of the bag fails if the bag cannot be read afterwards, and nothing stays pending', async () => {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  await next({ route: 'GET */carts/*', status: 500, times: 9 });
  await expect(cart.changeCartItemQty(dispatch, { cartIndex: 0, newQty: 2 })).rejects.toBeTruthy();
  expect(requestResult(getState(), 'cart', 'changeCartItemQty')).toMatchObject({ status: 0 });
  expect(requestResult(getState(), 'cart', 'fetchCart')).toMatchObject({ status: 0 });
  expect(getCart().hasPendingRequest).toBe(false);
});

test('a mini cart is merged into the stored cart', async () => {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  actionCreators.cart.forceUpdate(dispatch, { isAllAllocated: true });
  await cart.fetchCart(dispatch, { miniCart: true });
  expect(getCart().data).toHaveProperty('isAllAllocated');
  await cart.fetchCart(dispatch);
  expect(getCart().data).not.toHaveProperty('isAllAllocated');
});

test('vouchers are added, removed and refused', async () => {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  const codes = () => getCart().data.appliedVouchers?.map(({ code }) => code);
  await cart.addVoucher(dispatch, { voucherId: 'WELCOME15' });
  expect(codes()).toEqual(['WELCOME15']);
  await cart.removeVoucher(dispatch, { voucherId: 'WELCOME15' });
  expect(codes()).toEqual([]);
  await expect(cart.addVoucher(dispatch, { voucherId: 'NO SUCH/CODE' })).rejects.toMatchObject({
    errorType: expect.stringContaining('Promo'),
  });
});

test('a guest adds a favourite to the bag, and moves it back to the favourites', async () => {
  const getFavouriteCodes = () => Object.keys(getState().favorites.data.productCodes ?? {});
  await favorites.addFavorite(dispatch, jeans);
  expect(getFavouriteCodes()).toEqual([jeans]);
  await favorites.addToCartFromFavorites(dispatch, jeans);
  expect([getFavouriteCodes(), getQuantities()]).toEqual([[jeans], [1]]);
  await favorites.addFavoriteFromCart(dispatch, jeans, 0);
  expect([getFavouriteCodes(), getQuantities()]).toEqual([[jeans], []]);
  await favorites.removeFavorite(dispatch, jeans);
  expect(getState().favorites.data).toEqual({ entries: [], productCodes: {} });
});

test('a removed favourite does not come back with an older answer', async () => {
  await signIn();
  await favorites.addFavorite(dispatch, jeans);
  await next({ route: 'GET *favorites', delay: 300, body: { entries: [{ product: { code: jeans } }] } });
  const late = favorites.fetchFavorites(dispatch);
  await favorites.removeFavorite(dispatch, jeans);
  expect((await late).productCodes).toHaveProperty(jeans);
  expect(getState().favorites.data.productCodes).not.toHaveProperty(jeans);
});

test('a changed favourite is shown even if the list cannot be read afterwards', async () => {
  const getFavouriteCodes = () => Object.keys(getState().favorites.data.productCodes ?? {});
  await signIn();
  await favorites.fetchFavorites(dispatch);
  const before = getFavouriteCodes();
  await next({ route: 'GET *favorites', status: 500, times: 9 });
  await favorites.addFavorite(dispatch, jeans);
  expect(getFavouriteCodes()).toEqual([...before, jeans]);
  await favorites.removeFavorite(dispatch, before[0] ?? '');
  expect(getFavouriteCodes()).toEqual([...before.slice(1), jeans]);
  expect(getState().favorites.data.entries).toHaveLength(before.length - 1);
});

test('after a lost answer the list shows whether a favourite was changed', async () => {
  const getFavouriteCodes = () => Object.keys(getState().favorites.data.productCodes ?? {});
  await signIn();
  await next({ route: 'POST *favorites/add/*', loseAnswer: true });
  await favorites.addFavorite(dispatch, jeans);
  expect(getFavouriteCodes()).toContain(jeans);
  await next({ route: 'POST *favorites/remove/*', loseAnswer: true });
  await favorites.removeFavorite(dispatch, jeans);
  expect(getFavouriteCodes()).not.toContain(jeans);
  await next({ route: 'POST *favorites/add/*', drop: true });
  await expect(favorites.addFavorite(dispatch, jeans)).rejects.toBeTruthy();
  expect(getFavouriteCodes()).not.toContain(jeans);
});

test('reads a member, and changes the address book', async () => {
  await signIn();
  const record = await user.fetchUser(dispatch);
  expect(record).toMatchObject({ uid: member.username, country: { isocode: 'US' }, graduationYear: '' });
  expect(getState().user.data).toEqual(record);

  const { addresses: before } = await addresses.fetchSavedAddresses(dispatch);
  const { id, ...address } = before[0] ?? { id: '' };
  const added = await addresses.addSavedAddress(dispatch, { ...address, line1: '1 New Street', defaultAddress: false });
  expect(dataProp(getState(), 'addresses', 'addresses')).toEqual([...before, added]);
  expect(await addresses.removeSavedAddress(dispatch, added, true)).toBe(false);
  expect(requestResult(getState(), 'addresses', 'removeSavedAddress')).toMatchObject({ status: 3 });
  expect(await addresses.fetchSavedAddresses(dispatch)).toEqual({ addresses: before });
});

describe('an address that the shop saved although the app saw a failure', () => {
  const lines = async () => {
    const { addresses: saved } = await vellsDataSource.user.fetchSavedAddresses();
    return saved.map(({ line1 }) => line1);
  };
  beforeEach(signIn);

  test('is saved only once after a retry', async () => {
    await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
    const before = await lines();
    const add = () => cart.addAndSetShippingAddress(dispatch, { ...home, visibleInAddressBook: true });
    // Two attempts to read the bag, and one to read its delivery modes.
    await next({ route: 'GET */carts/*', status: 500, times: 3 });
    await expect(add()).rejects.toBeTruthy();
    expect(await add()).toMatchObject({ line1: home.line1 });
    expect(await lines()).toEqual([...before, home.line1]);
  });

  test('is not saved again if the shopper declines to sign in', async () => {
    await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
    const { cart: source } = vellsDataSource;
    const add = () => cart.addAndSetShippingAddress(dispatch, home);
    // Two attempts to read the bag, and one to read its delivery modes.
    await next({ route: 'GET */carts/*', status: 500, times: 3 });
    await expect(add()).rejects.toBeTruthy();
    const declined = new VellsException({ errorType: 'UserCancelledLogin' });
    const send = jest.spyOn(source, 'setShippingAddress').mockRejectedValueOnce(declined);
    const save = jest.spyOn(source, 'addAndSetShippingAddress');
    await expect(add()).rejects.toBe(declined);
    expect(save).not.toHaveBeenCalled();
    for (const spy of [send, save]) spy.mockRestore();
  });

  test('counts as saved in the bag even if the delivery modes cannot be read afterwards', async () => {
    await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
    await next({ route: 'GET *deliverymodes', status: 500 });
    expect(await cart.addAndSetShippingAddress(dispatch, home)).toMatchObject({ line1: home.line1 });
    expect(dataProp(getState(), 'cart', 'deliveryMode')).toBeUndefined();
    await cart.setDeliveryModes(dispatch);
    expect(dataProp(getState(), 'cart', 'deliveryMode')).toMatchObject({ code: 'ground-net' });
  });

  test('counts as saved even if the list cannot be read afterwards', async () => {
    await next({ route: 'GET *addresses', status: 500, times: 2 });
    expect(await addresses.addSavedAddress(dispatch, home)).toMatchObject({
      id: expect.any(String),
      line1: home.line1,
    });
    expect(requestResult(getState(), 'addresses', 'fetchSavedAddresses')?.error).toBeDefined();
  });
});

test('an order without details does not hide the others', async () => {
  await signIn();
  const { orderDetails } = await orderHistory.fetchOrderHistory(dispatch, member.username);
  await next({ route: 'POST *orderDetails', body: null });
  const history = await orderHistory.fetchOrderHistory(dispatch, member.username);
  expect(history.orderDetails).toHaveLength(orderDetails.length - 1);
});

test('a new e-mail address is saved and requires a new sign-in', async () => {
  await signIn();
  const { firstName } = (await user.fetchUser(dispatch)) as { firstName: string };
  expect(await user.saveUser(dispatch, { firstName: `${firstName}a` })).toMatchObject({ firstName: `${firstName}a` });
  await expect(user.saveUser(dispatch, { newUid: 'sam.new@example.com' })).resolves.toBeUndefined();
  expect(requestResult(getState(), 'user', 'saveUser')).toMatchObject({ status: 3 });
  expect(client.isGuestUser()).toBe(true);
});

test('changed member data counts as saved even if the record cannot be read afterwards', async () => {
  await signIn();
  await user.fetchUser(dispatch);
  await next({ route: 'GET *users/*', status: 500, times: 2 });
  expect(await user.saveUser(dispatch, { firstName: 'Samuel', SMSIsOptin: true })).toMatchObject({
    firstName: 'Samuel',
  });
  expect(getState().user.data).toMatchObject({ uid: member.username, loyaltyProfile: { SMSIsOptin: true } });
});

test('a changed size is read again from the member record, and counts as saved if that fails', async () => {
  await signIn();
  await user.fetchUser(dispatch);
  const sizeOf = (code: string) =>
    getState().user.data.savedSizes?.find(({ productType }) => productType.code === code);
  // This size was saved on another phone.
  await vellsDataSource.mySize.saveSize({ code: 'men_bottom_vka', waist: '33', length: '34' });
  await mySize.saveSize(dispatch, { code: 'women_top_vka', size: 'XXS' });
  expect([sizeOf('men_bottom_vka')?.waist, sizeOf('women_top_vka')?.size]).toEqual(['33', 'XXS']);
  await next({ route: 'GET *users/*', status: 500, times: 2 });
  await mySize.deleteSize(dispatch, { code: 'women_top_vka' });
  expect([sizeOf('men_bottom_vka')?.waist, sizeOf('women_top_vka')]).toEqual(['33', undefined]);
});

test('quiz answers and e-mail settings count as saved even if they cannot be read afterwards', async () => {
  await signIn();
  const { customerId = '' } = await user.fetchUser(dispatch);
  const quiz = structuredClone(await onboarding.fetchOnboarding(customerId, dispatch));
  for (const { answers } of quiz.questions) for (const answer of answers) answer.selected = true;
  await next([
    { route: 'GET *onboarding_quiz', delay: 1 },
    { route: 'GET *onboarding_quiz', status: 500, times: 2 },
  ]);
  await onboarding.updateOnboarding(customerId, dispatch, quiz);
  expect(getState().onboarding.data.onboardingQuiz).toMatchObject({ questions: quiz.questions, unanswered_count: 0 });

  for (const optinvalue of [true, false]) {
    await next({ route: 'GET */members', status: 500, times: 2 });
    await user.setUserEmailSettingsOptInStatus(dispatch, { uid: member.username, optinvalue });
    expect(getState().user.data.userEmailSettingsOptIn).toBe(optinvalue);
  }
});

test('quiz answers that were given on another phone in the meantime are kept', async () => {
  await signIn();
  const { customerId = '' } = await user.fetchUser(dispatch);
  const quiz = structuredClone(await onboarding.fetchOnboarding(customerId, dispatch));
  const [first, second] = quiz.questions;
  const otherAnswers = [{ id: first?.id ?? '', answers: [{ id: first?.answers[0]?.id ?? '' }] }];
  await vellsDataSource.onboarding.updateOnboarding(otherAnswers, customerId);
  if (second?.answers[1]) second.answers[1].selected = true;
  await onboarding.updateOnboarding(customerId, dispatch, quiz);
  const { questions = [] } = getState().onboarding.data.onboardingQuiz ?? {};
  const selectedIndexes = questions.map(({ answers }) => answers.map(({ selected }) => selected).indexOf(true));
  expect(selectedIndexes.slice(0, 2)).toEqual([0, 1]);
});

test('further pages are appended to a list, and each screen has its own list', async () => {
  const list = () => hashData(getState(), 'productListHash', 'men').products ?? [];
  for (const key of ['men', 'women']) actionCreators.productListHash.initItem(dispatch, key);
  const first = await productListHash.fetchProductList(dispatch, 'men', { keyword: 'shirt', currentPage: 0 });
  const query = { keyword: 'shirt', currentPage: 1 };
  const second = await productListHash.fetchProductList(dispatch, 'men', query, { loadMoreMode: true });
  expect(list()).toEqual([...first.products, ...second.products]);
  await productListHash.fetchProductList(dispatch, 'men', query);
  expect(list()).toEqual(second.products);
  expect(hashData(getState(), 'productListHash', 'women')).toEqual({});
});

test('when the last filter of a list is removed, no filter remains selected', async () => {
  actionCreators.productListHash.initItem(dispatch, 'jeans');
  for (const [keyword, count] of [
    [':relevance:color:Blue', 1],
    ['', 0],
  ] as const) {
    await productListHash.fetchProductList(dispatch, 'jeans', { categoryId: 'men_jeans', keyword });
    expect(hashData(getState(), 'productListHash', 'jeans').breadcrumbs).toHaveLength(count);
  }
});

test('when a product page switches to another colour, no data of the old colour remains', async () => {
  actionCreators.productHash.initItem(dispatch, 'page');
  await productHash.fetchProduct(dispatch, 'page', colourCode);
  actionCreators.productHash.forceUpdateItem(dispatch, 'page', { merchantBadge: 'Only in this colour' });
  const next = await productHash.fetchProduct(dispatch, 'page', '100370007');
  expect(hashData(getState(), 'productHash', 'page')).toEqual(next);
});

test('a cancelled search is no longer pending', async () => {
  const { token, cancel } = http.cancelSource();
  actionCreators.productListHash.initItem(dispatch, 'search');
  const query = { keyword: 'shirt', requestCancelToken: token };
  const search = productListHash.fetchProductList(dispatch, 'search', query);
  expect(getState().productListHash.search?.hasPendingRequest).toBe(true);
  cancel('RequestCancelled');
  await expect(search).rejects.toMatchObject({ message: 'RequestCancelled' });
  expect(getState().productListHash.search?.hasPendingRequest).toBe(false);
});

test('the upcoming drops are read from the navigation', async () => {
  await cms.fetchNavigation(dispatch);
  expect(getState().cms.data.upcomingDrops).toMatchObject({ _content_type_uid: 'module_drops_v1' });
});

test('three concurrent calls with an expired token renew it once', async () => {
  await signIn();
  actionCreators.productHash.initItem(dispatch, 'page');
  await next({ route: 'GET *', expiredToken: true, times: 3 });
  const renewals = () => log('oauth/token');
  const before = (await renewals()).length;
  await Promise.all([
    user.fetchUser(dispatch),
    addresses.fetchSavedAddresses(dispatch),
    orderHistory.fetchOrderHistory(dispatch, member.username),
  ]);
  expect(await renewals()).toHaveLength(before + 1);
  await productHash.fetchProduct(dispatch, 'page', colourCode);
  expect(hashData(getState(), 'productHash', 'page')).toMatchObject({ code: colourCode });
});
