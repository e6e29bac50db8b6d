import { credentialStore } from '@/core/credentialStore';
import { fillRuntime, runtime } from '@/core/runtime';
import { User } from '@/core/user';
import { vellsDataSource } from '.';
import { withCart } from './cartTesting';
import { home, member, withBackEnd } from './testing';

const { next, letters, reset } = withBackEnd();
const { forget } = withCart();
const { auth, cart, favorites, mySize, order, resetPassword, shopTheStore, user } = vellsDataSource;

const jeans = '10037000602830';
const giftCard = { giftCardNumber: '600649000000000000500', pin: '1234' };
const newPassword = 'Linen-2027';
const ada = {
  username: 'ada@example.com',
  newPassword,
  firstName: 'Ada',
  lastName: 'Byron',
  country: { isoCode: 'US', zoneIdentifier: 'USA' },
  language: { isoCode: 'EN' },
};

async function readBag() {
  const bag = await cart.fetchCart();
  if (bag) runtime.keepCart(bag);
  return bag;
}
const units = async () => (await readBag())?.entries.map(({ quantity }) => quantity);
const lines = async () => (await user.fetchSavedAddresses()).addresses.map(({ line1 }) => line1);
const cards = async () =>
  (await user.fetchPaymentInfos()).payments.map(({ defaultPayment }) => Boolean(defaultPayment));
const sizes = async () => (await user.fetchUser()).savedSizes;
const signsIn = (username: string, password: string) => () =>
  auth.login({ username, password }).then(
    () => true,
    () => false,
  );

async function placeOrder() {
  await cart.addAndSetShippingAddress(home);
  await cart.applyGiftCard(giftCard);
  return (await cart.placeGiftCardOrder()).guid;
}

async function askForLetter() {
  await credentialStore.setLoginEmail(member.username);
  await resetPassword.resetUserPassword({ email: member.username });
  return new URL((await letters()).at(-1)?.link ?? '').searchParams.get('token') ?? '';
}

beforeEach(async () => {
  fillRuntime({ renewDeepLinking: () => {}, refreshBottomTabs: () => {}, onResume: async () => undefined });
  await reset();
  forget();
  await auth.login(member);
  User.setUser(await user.fetchUser());
  await cart.addCartItem({ variantCode: jeans, quantity: 2 });
  await readBag();
});
afterEach(() => jest.restoreAllMocks());

type Change<Prepared> = {
  route: string;
  prepare?: () => Promise<Prepared>;
  run: (prepared: Prepared) => Promise<unknown>;
  /** What the shop has. */
  read: (prepared: Prepared) => Promise<unknown>;
  /** The shop takes another one each time. */
  isAddition?: boolean;
};
const row = <Prepared = undefined>(name: string, change: Change<Prepared>) =>
  [name, change as unknown as Change<unknown>] as const;

const changes = [
  row('an address is added', {
    route: 'POST *addresses',
    run: () => user.addSavedAddress(home),
    read: lines,
    isAddition: true,
  }),
  row('an address is changed', {
    route: 'PATCH *addresses/*',
    prepare: async () => (await user.fetchSavedAddresses()).addresses[0] ?? { id: '' },
    run: (address) => user.updateSavedAddress({ ...address, line1: '1 Mill Road' }),
    read: lines,
  }),
  row('an address is removed', {
    route: 'DELETE *addresses/*',
    prepare: async () => (await user.fetchSavedAddresses()).addresses[0]?.id ?? '',
    run: (id) => user.removeSavedAddress({ id }),
    read: lines,
  }),
  row('another card becomes the first', {
    route: 'PATCH *paymentdetails/*',
    prepare: async () => (await user.fetchPaymentInfos()).payments.find((card) => !card.defaultPayment)?.id ?? '',
    run: (paymentInfoId) => user.updatePaymentInfo({ paymentInfoId, paymentDetails: { defaultPayment: true } }),
    read: cards,
  }),
  row('a card is removed', {
    route: 'DELETE *paymentdetails/*',
    prepare: async () => (await user.fetchPaymentInfos()).payments[0]?.id ?? '',
    run: (paymentDetailsId) => user.removePaymentInfo({ paymentDetailsId }),
    read: cards,
  }),
  row('a size is saved', {
    route: 'POST *savedsize',
    run: () => mySize.saveSize({ code: 'women_top_vka', size: 'XXS' }),
    read: sizes,
  }),
  row('a size is deleted', {
    route: 'DELETE *savedsize/*',
    prepare: async () => (await user.fetchUser()).savedSizes[0]?.productType.code ?? '',
    run: (code) => mySize.deleteSize({ code }),
    read: sizes,
  }),
  row('letters are wanted', {
    route: 'POST *optinemail',
    prepare: async () => !(await user.getUserEmailSettingsOptInStatus()),
    run: (optinvalue) => user.setUserEmailSettingsOptInStatus({ uid: member.username, optinvalue }),
    read: () => user.getUserEmailSettingsOptInStatus(),
  }),
  row('a phone number is saved', {
    route: 'PATCH *users/*',
    run: () => user.saveUser({ phoneNumber: '4155550199' }),
    read: async () => (await user.fetchUser()).phoneNumber,
  }),
  row('a password is changed', {
    route: 'PUT *password',
    run: () =>
      user.changePassword({
        userId: member.username,
        oldPassword: member.password,
        newPassword,
        confirmedNewPassword: newPassword,
      }),
    read: signsIn(member.username, newPassword),
  }),
  row('a forgotten password is replaced', {
    route: 'POST *pw/change',
    prepare: askForLetter,
    run: (token) => resetPassword.changeUserPassword({ password: newPassword, checkPassword: newPassword, token }),
    read: signsIn(member.username, newPassword),
  }),
  row('an account is opened', {
    route: 'POST */users',
    run: () => auth.register(ada),
    read: signsIn(ada.username, newPassword),
  }),
  row('a quantity is changed', {
    route: 'PATCH *entries/*',
    run: () => cart.changeCartItemQty({ cartIndex: 0, newQty: 3 }),
    read: units,
  }),
  row('something leaves the bag', {
    route: 'DELETE *entries/*',
    run: () => cart.removeCartItem({ cartIndex: 0 }),
    read: units,
  }),
  row('a gift card pays', {
    route: 'POST *giftcard/apply',
    run: () => cart.applyGiftCard(giftCard),
    read: async () => (await readBag())?.additionalPaymentInfos?.length,
  }),
  row('a gift card pays no more', {
    route: 'POST *giftcard/remove',
    prepare: () => cart.applyGiftCard(giftCard),
    run: () => cart.removeGiftCard(),
    read: async () => (await readBag())?.additionalPaymentInfos?.length,
  }),
  row('a voucher is used', {
    route: 'POST *vouchers',
    run: () => cart.addVoucher({ voucherId: 'SAVE10' }),
    read: async () => (await readBag())?.appliedVouchers.length,
  }),
  row('something is liked', {
    route: 'POST *favorites/add/*',
    run: () => favorites.addFavorite({ productCode: jeans }),
    read: async () => (await favorites.fetchFavorites()).entries.length,
  }),
  row('something is no longer liked', {
    route: 'POST *favorites/remove/*',
    prepare: () => favorites.addFavorite({ productCode: jeans }),
    run: () => favorites.removeFavorite({ productCode: jeans }),
    read: async () => (await favorites.fetchFavorites()).entries.length,
  }),
  row('an order is cancelled', {
    route: 'PATCH *cancel',
    prepare: placeOrder,
    run: async (orderId) => {
      expect(await order.cancelOrder({ orderId, cancelReason: 'Other' })).toEqual({ canceled: true });
    },
    read: async (code) => (await order.fetchOrder({ code })).status,
  }),
  row('a store becomes the preferred one', {
    route: 'PATCH *preferredStore/*',
    run: () => shopTheStore.updateShopTheStorePreferredStore({ storeId: '1101' }),
    read: async () => (await shopTheStore.fetchShopTheStorePreferredStore()).storeId,
  }),
];

const fates = {
  'its answer is lost': { loseAnswer: true },
  'the connection repeats it': { repeat: true },
  'the connection repeats it, and the shop refuses that': { repeat: true, status: 400, body: {} },
};

describe.each(Object.entries(fates))('%s:', (_name, fate) => {
  test.each(changes)('%s', async (_name, { route, prepare, run, read, isAddition }) => {
    const prepared = await prepare?.();
    const before = await read(prepared);
    await next({ route, drop: true });
    await expect(run(prepared)).rejects.toMatchObject({ errorType: 'NetworkError' });
    expect(await read(prepared)).toEqual(before);

    if ('repeat' in fate && isAddition) return;
    await next({ route, ...fate });
    await run(prepared);
    expect(await read(prepared)).not.toEqual(before);
  });
});

test('as long as nobody can tell, it says so, and the same again is done once', async () => {
  const before = await lines();
  const add = () => user.addSavedAddress(home);
  await next([
    { route: 'POST *addresses', loseAnswer: true },
    { route: 'GET *addresses', drop: true, times: 2 },
  ]);
  for (const _press of [1, 2]) await expect(add()).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
  await add();
  expect(await lines()).toEqual([...before, home.line1]);
});

test('what one member could not be told is not done for the next', async () => {
  await next([
    { route: 'POST *addresses', loseAnswer: true },
    { route: 'GET *addresses', delay: 200 },
  ]);
  const adding = user.addSavedAddress(home);
  await new Promise((resolve) => setTimeout(resolve, 100));
  await auth.login({ ...member, username: 'nina@example.com' });
  await expect(adding).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
});

test('who has entered a raffle is told so', async () => {
  await next({ route: 'POST *sweepstakes/entries', loseAnswer: true });
  expect(await user.entrySweepstakes('summer')).toEqual({ status: 'success' });
});
