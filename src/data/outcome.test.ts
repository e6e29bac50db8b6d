import { giftWrapExtraInfo } from '@/commerce/gifts';
import { fillRuntime, runtime } from '@/core/runtime';
import { User } from '@/core/user';
import { vellsDataSource } from '.';
import { keepCartInMemory } from './cartTesting';
import { createLostAnswerCase, testLostAnswers } from './outcomeTesting';
import { home, member, withBackEnd } from './testing';

const { next, reset } = withBackEnd();
const { emptyCart } = keepCartInMemory();
const { auth, cart, favorites, mySize, order, product, shopTheStore, user } = vellsDataSource;

const jeans = '10037000602830';
const giftCard = { giftCardNumber: '600649000000000000500', pin: '1234' };
const pickupPerson = { firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com', phoneNumber: '4155550100' };
const greeting = { fromName: 'Sam', toName: 'Ann', message: 'Happy birthday', recipientEmail: 'ann@example.com' };

async function readBag() {
  const bag = await cart.fetchCart();
  if (bag) runtime.setCart(bag);
  return bag;
}
const fetchQuantities = async () => (await readBag())?.entries.map(({ quantity }) => quantity);
const fetchAddressLines = async () => (await user.fetchSavedAddresses()).addresses.map(({ line1 }) => line1);
const fetchDefaultFlags = async () =>
  (await user.fetchPaymentInfos()).payments.map(({ defaultPayment }) => Boolean(defaultPayment));
const fetchSavedSizes = async () => (await user.fetchUser()).savedSizes;

beforeEach(async () => {
  fillRuntime({ renewDeepLinking: () => {}, refreshBottomTabs: () => {}, onResume: async () => undefined });
  await reset();
  emptyCart();
  await auth.login(member);
  User.setUser(await user.fetchUser());
  await cart.addCartItem({ variantCode: jeans, quantity: 2 });
  await readBag();
});
afterEach(() => jest.restoreAllMocks());

const changes = [
  createLostAnswerCase('an address is added', {
    route: 'POST *addresses',
    run: () => user.addSavedAddress(home),
    read: fetchAddressLines,
  }),
  createLostAnswerCase('an address is changed', {
    route: 'PATCH *addresses/*',
    prepare: async () => (await user.fetchSavedAddresses()).addresses[0] ?? { id: '' },
    run: (address) => user.updateSavedAddress({ ...address, line1: '1 Mill Road' }),
    read: fetchAddressLines,
  }),
  createLostAnswerCase('an address is removed', {
    route: 'DELETE *addresses/*',
    prepare: async () => (await user.fetchSavedAddresses()).addresses[0]?.id ?? '',
    run: (id) => user.removeSavedAddress({ id }),
    read: fetchAddressLines,
  }),
  createLostAnswerCase('another card becomes the default', {
    route: 'PATCH *paymentdetails/*',
    prepare: async () => (await user.fetchPaymentInfos()).payments.find((card) => !card.defaultPayment)?.id ?? '',
    run: (paymentInfoId) => user.updatePaymentInfo({ paymentInfoId, paymentDetails: { defaultPayment: true } }),
    read: fetchDefaultFlags,
  }),
  createLostAnswerCase('a card is removed', {
    route: 'DELETE *paymentdetails/*',
    prepare: async () => (await user.fetchPaymentInfos()).payments[0]?.id ?? '',
    run: (paymentDetailsId) => user.removePaymentInfo({ paymentDetailsId }),
    read: fetchDefaultFlags,
  }),
  createLostAnswerCase('a size is saved', {
    route: 'POST *savedsize',
    run: () => mySize.saveSize({ code: 'women_top_vka', size: 'XXS' }),
    read: fetchSavedSizes,
  }),
  createLostAnswerCase('a size is deleted', {
    route: 'DELETE *savedsize/*',
    prepare: async () => (await user.fetchUser()).savedSizes[0]?.productType.code ?? '',
    run: (code) => mySize.deleteSize({ code }),
    read: fetchSavedSizes,
  }),
  createLostAnswerCase('a member subscribes to e-mails', {
    route: 'POST *optinemail',
    prepare: async () => !(await user.getUserEmailSettingsOptInStatus()),
    run: (optinvalue) => user.setUserEmailSettingsOptInStatus({ uid: member.username, optinvalue }),
    read: () => user.getUserEmailSettingsOptInStatus(),
  }),
  createLostAnswerCase('a phone number is saved', {
    route: 'PATCH *users/*',
    run: () => user.saveUser({ phoneNumber: '4155550199' }),
    read: async () => (await user.fetchUser()).phoneNumber,
  }),
  createLostAnswerCase('a quantity is changed', {
    route: 'PATCH *entries/*',
    run: () => cart.changeCartItemQty({ cartIndex: 0, newQty: 3 }),
    read: fetchQuantities,
  }),
  createLostAnswerCase('an entry is removed', {
    route: 'DELETE *entries/*',
    run: () => cart.removeCartItem({ cartIndex: 0 }),
    read: fetchQuantities,
  }),
  createLostAnswerCase('a gift card is applied', {
    route: 'POST *giftcard/apply',
    run: () => cart.applyGiftCard(giftCard),
    read: async () => (await readBag())?.additionalPaymentInfos?.length,
  }),
  createLostAnswerCase('a gift card is removed', {
    route: 'POST *giftcard/remove',
    prepare: () => cart.applyGiftCard(giftCard),
    run: () => cart.removeGiftCard(),
    read: async () => (await readBag())?.additionalPaymentInfos?.length,
  }),
  createLostAnswerCase('a voucher is applied', {
    route: 'POST *vouchers',
    run: () => cart.addVoucher({ voucherId: 'SAVE10' }),
    read: async () => (await readBag())?.appliedVouchers.length,
  }),
  createLostAnswerCase('a voucher is removed', {
    route: 'DELETE *vouchers/*',
    prepare: () => cart.addVoucher({ voucherId: 'SAVE10' }),
    run: () => cart.removeVoucher({ voucherId: 'SAVE10' }),
    read: async () => (await readBag())?.appliedVouchers.length,
  }),
  createLostAnswerCase('an entry is switched to pickup', {
    route: 'PUT *entries/*',
    run: () => cart.changeCartItems({ cartIndex: 0, newQty: 2, productCode: jeans, storeId: '1103' }),
    read: async () => (await cart.fetchCart())?.entries[0]?.deliveryPointOfService?.name,
  }),
  createLostAnswerCase('a one-time delivery address is set', {
    route: 'POST *addresses/delivery',
    run: () => cart.addAndSetShippingAddress(home),
    read: async () => (await readBag())?.deliveryAddress?.line1,
  }),
  createLostAnswerCase('a saved delivery address is set', {
    route: 'PUT *addresses/delivery',
    prepare: async () => (await user.fetchSavedAddresses()).addresses[0]?.id ?? '',
    run: (addressId) => cart.setShippingAddress({ addressId }),
    read: async () => (await readBag())?.deliveryAddress?.line1,
  }),
  createLostAnswerCase('the delivery address is removed', {
    route: 'DELETE *addresses/delivery',
    prepare: () => cart.addAndSetShippingAddress(home),
    run: () => cart.removeDeliveryAddress(),
    read: async () => (await readBag())?.deliveryAddress?.line1,
  }),
  createLostAnswerCase('the delivery mode is changed', {
    route: 'PUT *deliverymode',
    prepare: () => cart.addAndSetShippingAddress(home),
    run: () => cart.setDeliveryMode({ modeId: 'overnight-ups-gross' }),
    read: async () => (await readBag())?.deliveryMode?.code,
  }),
  createLostAnswerCase('the pickup person is set', {
    route: 'POST *pickup-info',
    run: () => cart.pickupInfo({ pickupPerson }),
    read: async () => (await readBag())?.pickupInfo?.pickupPerson?.firstName,
  }),
  createLostAnswerCase('gift wrap with a message is added', {
    route: 'POST *update-giftwrap',
    run: () => cart.addGiftWrapAndMessage({ fromName: 'Sam', toName: 'Ann', message: 'Hi', hasGiftWrap: true }),
    read: async () => giftWrapExtraInfo((await readBag())?.entries),
  }),
  createLostAnswerCase('gift wrap is removed', {
    route: 'PUT *update-giftwrap',
    prepare: () => cart.addGiftWrapAndMessage({ fromName: 'Sam', toName: 'Ann', message: 'Hi', hasGiftWrap: true }),
    run: () => cart.updateRemoveGiftWrapAndMessage({ hasGiftWrap: false }),
    read: async () => giftWrapExtraInfo((await readBag())?.entries),
  }),
  createLostAnswerCase('a gift card greeting is changed', {
    route: 'POST *updateCart',
    prepare: async () => {
      const { variantOptions = [] } = await cart.giftCardDetails({ giftCardType: 'ELECTRONIC_GIFTCARD' });
      const eGiftCardExtraInfo = { ...greeting, message: 'Hi' };
      await cart.addCartItem({ variantCode: variantOptions[0]?.code ?? '', quantity: 1, eGiftCardExtraInfo });
    },
    run: () => cart.updateGCDetailsInCart({ entries: [{ entryNumber: 1, egiftCardExtraInfo: greeting }] }),
    read: async () => (await readBag())?.entries[1]?.egiftCardExtraInfo?.message,
  }),
  createLostAnswerCase('the buyer of a gift card is set', {
    route: 'POST *giftCardDelivery',
    run: () => cart.addPersonalInformation({ email: 'ann@example.com', phone: '4155550100', country: home.country }),
    read: async () => (await readBag())?.deliveryAddress?.email,
  }),
  createLostAnswerCase('a saved card is chosen', {
    route: 'PUT *paymentdetails',
    prepare: async () => (await user.fetchPaymentInfos()).payments[1]?.id ?? '',
    run: (paymentInfoId) => cart.setSavedPaymentInfo({ paymentInfoId }),
    read: async () => (await readBag())?.paymentInfo?.id,
  }),
  createLostAnswerCase('a back-in-stock e-mail is requested', {
    route: 'PUT *notify/*',
    run: () => product.saveProductInStockNotification({ productId: jeans, email: member.username }),
    read: async () => (await product.fetchAllProductInStock({ email: member.username })).length,
  }),
  createLostAnswerCase('a favourite is added', {
    route: 'POST *favorites/add/*',
    run: () => favorites.addFavorite({ productCode: jeans }),
    read: async () => (await favorites.fetchFavorites()).entries.length,
  }),
  createLostAnswerCase('a favourite is removed', {
    route: 'POST *favorites/remove/*',
    prepare: () => favorites.addFavorite({ productCode: jeans }),
    run: () => favorites.removeFavorite({ productCode: jeans }),
    read: async () => (await favorites.fetchFavorites()).entries.length,
  }),
  createLostAnswerCase('a preferred store is set', {
    route: 'PATCH *preferredStore/*',
    run: () => shopTheStore.updateShopTheStorePreferredStore({ storeId: '1101' }),
    read: async () => (await shopTheStore.fetchShopTheStorePreferredStore()).storeId,
  }),
  createLostAnswerCase('the preferred store is removed', {
    route: 'DELETE *preferredStore/*',
    prepare: () => shopTheStore.updateShopTheStorePreferredStore({ storeId: '1101' }),
    run: () => shopTheStore.deleteShopTheStorePreferredStore({ storeId: '1101' }),
    read: async () => (await shopTheStore.fetchShopTheStorePreferredStore()).storeId,
  }),
];

testLostAnswers(next, changes);

test('if a cancellation request does not reach the shop, the next attempt cancels the order', async () => {
  await cart.addAndSetShippingAddress(home);
  await cart.setDeliveryMode({ modeId: 'ground-net' });
  await cart.applyGiftCard(giftCard);
  const { guid: orderId = '' } = (await cart.fetchCart()) ?? {};
  await cart.placeGiftCardOrder();
  const cancel = () => order.cancelOrder({ orderId, cancelReason: 'Other' });
  await next({ route: 'PATCH *cancel', drop: true });
  await expect(cancel()).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
  expect(await cancel()).toEqual({ canceled: true });
});

test('a change with an unknown outcome is rejected, and after further attempts it was made only once', async () => {
  const before = await fetchAddressLines();
  const add = () => user.addSavedAddress(home);
  await next([
    { route: 'POST *addresses', loseAnswer: true },
    { route: 'GET *addresses', drop: true },
    // This refusal has status 200 and no list, but it does not mean that the address book is empty.
    { route: 'GET *addresses', body: { errors: [{ type: 'UnknownResourceError' }] } },
  ]);
  for (const _press of [1, 2]) await expect(add()).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
  await add();
  expect(await fetchAddressLines()).toEqual([...before, home.line1]);
});

test('a change fails if another member signs in while the app looks up its outcome', async () => {
  await next([
    { route: 'POST *addresses', loseAnswer: true },
    { route: 'GET *addresses', delay: 200 },
  ]);
  const adding = user.addSavedAddress(home);
  await new Promise((resolve) => setTimeout(resolve, 100));
  await auth.login({ ...member, username: 'nina@example.com' });
  await expect(adding).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
});

test('a saved change is recognised even if the member record lacks some of its fields', async () => {
  const change = { SMSIsOptin: true, optIn: true, personalizedOffer: false, consumerId: 'C1' };
  await next([
    { route: 'PATCH *users/*', loseAnswer: true },
    { route: 'GET *users/*', body: { uid: member.username, loyaltyProfile: { SMSIsOptin: true } } },
  ]);
  await user.saveUser(change);
});

test('a sweepstakes entry succeeds after a lost answer', async () => {
  await next({ route: 'POST *sweepstakes/entries', loseAnswer: true });
  expect(await user.entrySweepstakes('summer')).toEqual({ status: 'success' });
});
