import { ignore } from '@/core/ignore';
import { vellsDataSource } from '.';
import { keepCartInMemory } from './cartTesting';
import { home, member, withBackEnd } from './testing';

const { next, log, reset } = withBackEnd();
const { emptyCart } = keepCartInMemory();
const { auth, cart, favorites, user } = vellsDataSource;

const jeans = '10037000602830';
const storeId = '1103';
const person = { firstName: 'Sam', lastName: 'Rivera', email: member.username };

beforeEach(async () => {
  await reset();
  emptyCart();
  await auth.login(member);
  await cart.addCartItem({ variantCode: jeans, quantity: 1 });
  await cart.addAndSetShippingAddress(home);
});

const readCart = async () => (await cart.fetchCart()) ?? {};

test.each<[string, () => Promise<unknown>, object]>([
  ['another quantity', () => cart.changeCartItemQty({ cartIndex: 0, newQty: 2 }), { entries: [{ quantity: 2 }] }],
  ['no entry', () => cart.removeCartItem({ cartIndex: 0 }), { entries: [] }],
  [
    'an entry for pickup',
    () => cart.changeCartItems({ cartIndex: 0, newQty: 1, productCode: jeans, storeId }),
    { entries: [{ deliveryPointOfService: { name: storeId } }] },
  ],
  ['a voucher', () => cart.addVoucher({ voucherId: 'WELCOME15' }), { appliedVouchers: [{ code: 'WELCOME15' }] }],
  [
    'a delivery mode',
    () => cart.setDeliveryMode({ modeId: 'overnight-ups-gross' }),
    { deliveryMode: { code: 'overnight-ups-gross' } },
  ],
  ['a pickup person', () => cart.pickupInfo({ pickupPerson: person }), { pickupInfo: { pickupPerson: person } }],
  [
    'a gift message without gift wrap',
    () => cart.addGiftWrapAndMessage({ fromName: 'A', toName: 'B', message: 'C & D', hasGiftWrap: false }),
    { hasGiftWrapEntry: false, entries: [{ extraInfo: { message: 'C & D' } }] },
  ],
  [
    'gift wrap without a message',
    () => cart.updateRemoveGiftWrapAndMessage({ hasGiftWrap: true }),
    { hasGiftWrapEntry: true },
  ],
  [
    'a buyer of gift cards',
    () => cart.addPersonalInformation({ email: 'ann@example.com', phone: '4155550100', country: { isocode: 'US' } }),
    { deliveryAddress: { email: 'ann@example.com', phone: '4155550100' } },
  ],
])('one request is enough for the cart to have %s', async (_, change, expected) => {
  const { length } = await log('');
  await change();
  // The log has only one new request: the app has not fetched the cart to check the change.
  expect(await log('')).toHaveLength(length + 1);
  expect(await readCart()).toMatchObject(expected);
});

test('a saved address and a saved card can be set in the cart', async () => {
  const { addresses } = await user.fetchSavedAddresses();
  const { payments } = await user.fetchPaymentInfos();
  await cart.setShippingAddress({ addressId: addresses[0]?.id ?? '' });
  await cart.setSavedPaymentInfo({ paymentInfoId: payments[0]?.id ?? '' });
  expect(await readCart()).toMatchObject({ deliveryAddress: addresses[0], paymentInfo: payments[0] });
  await cart.removeDeliveryAddress();
  expect(await readCart()).not.toHaveProperty('deliveryAddress');
});

test.each<[string, () => Promise<unknown>, object]>([
  ['delivery modes', () => cart.fetchDeliveryModes(), { deliveryModes: expect.any(Array) }],
  ['a store’s stock', () => cart.getCartInventory({ storeId }), { entryInventory: [{ productCode: jeans }] }],
  [
    'the stock of the warehouse',
    () => cart.multiAvailabilityCheck({ items: [{ productCode: jeans, facility: 'DC' }] }),
    { availability: { availabilityDetails: { availabilityDetail: [{ itemName: jeans }] } } },
  ],
  [
    'a reservation',
    async () => cart.reserveItems({ cart: await readCart(), omsShipCode: 'UPSN' }),
    { oms_response: { customerOrder: { orderLines: { orderLine: [{ itemId: jeans }] } } } },
  ],
  ['e-gift cards', () => cart.giftCardDetails({ giftCardType: 'ELECTRONIC_GIFTCARD' }), { code: expect.any(String) }],
])('reads %s', async (_, ask, expected) => {
  expect(await ask()).toMatchObject(expected);
});

test('the greeting of an e-gift card can be changed, and its quantity is limited', async () => {
  const { code } = await cart.giftCardDetails({ giftCardType: 'ELECTRONIC_GIFTCARD' });
  const design = (await cart.eGiftCardSwatches({ pc_9: code })).swatches[0]?.code ?? '';
  const { variantOptions = [] } = await cart.eGiftCardDetailPc9({ pc_9: design });
  const greeting = { fromName: 'Ann', toName: 'Bo', message: 'Enjoy', recipientEmail: 'bo@example.com' };
  const card = { variantCode: variantOptions[0]?.code ?? '', eGiftCardExtraInfo: greeting };
  await cart.addCartItem({ ...card, quantity: 1 });
  const egiftCardExtraInfo = { ...greeting, message: 'Have fun' };
  const { length } = await log('');
  await cart.updateGCDetailsInCart({ entries: [{ entryNumber: 1, egiftCardExtraInfo }] });
  expect(await log('')).toHaveLength(length + 1);
  expect(await readCart()).toMatchObject({ entries: [{}, { egiftCardExtraInfo }] });

  const refused = { errorType: 'GiftCardMaximumQuantityReached' };
  await expect(cart.addCartItem({ ...card, quantity: 5 })).rejects.toMatchObject(refused);
  await expect(cart.changeCartItemQty({ cartIndex: 1, newQty: 6 })).rejects.toMatchObject(refused);
  await cart.changeCartItemQty({ cartIndex: 1, newQty: 5 });
  await expect(favorites.addToCartFromFavorites({ productCode: card.variantCode })).rejects.toMatchObject(refused);
});

test('a voucher code is encoded and cannot change the URL path', async () => {
  await cart.removeVoucher({ voucherId: '../vouchers?x=1' }).catch(ignore);
  expect((await log('/vouchers')).at(-1)?.path).toMatch(/vouchers\/\.\.%2Fvouchers%3Fx%3D1$/);
});

test('reading a store’s stock fails with any status but 200', async () => {
  await next({ route: 'GET *entryInventory', status: 201, body: {} });
  await expect(cart.getCartInventory({ storeId })).rejects.toMatchObject({
    devNote: expect.stringContaining('status'),
  });
});
