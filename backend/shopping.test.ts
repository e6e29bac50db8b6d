import type { Cart, CartChangeResult, DeliveryModeList } from '../src/records/cart.ts';
import type { Order, OrderDetails, OrderList } from '../src/records/order.ts';
import { signIns } from './members/seeds.ts';
import { appClient } from './members/session.ts';
import { type BackEnd, startBackEnd } from './server.ts';
import { findInStock, Phone } from './testing.ts';

let backEnd: BackEnd;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());
beforeEach(() => new Phone(backEnd).control({ reset: true }));

const homeAddress = {
  firstName: 'Ada',
  lastName: 'Stone',
  email: 'ada@example.com',
  phone: '4155550100',
  line1: '12 Juniper Road',
  town: 'Austin',
  postalCode: '78701',
  country: { isocode: 'US' },
  region: { isocode: 'US-TX' },
};

const addToBag = (phone: Phone, guid: string, code: string, quantity = 1) =>
  phone.sendToShop<CartChangeResult>('POST', `/carts/${guid}/entries`, { body: { product: { code }, quantity } });

const createBag = async (phone: Phone): Promise<string> => (await phone.sendToShop<Cart>('POST', '/carts')).body.guid;

const readBag = async (phone: Phone, guid: string): Promise<Cart> =>
  (await phone.sendToShop<Cart>('GET', `/carts/${guid}`, { query: { fields: 'FULL' } })).body;

async function readOfferedVouchers(phone: Phone): Promise<string[]> {
  const { body } = await phone.sendToShop<{ promotions: { voucherCode: string }[] }>(
    'GET',
    '/promotions/promocarousel',
  );
  return body.promotions.map(({ voucherCode }) => voucherCode);
}

const toCents = ({ value }: { value: number } = { value: 0 }): number => Math.round(value * 100);

function expectToAddUp(cart: Cart | Order) {
  const wrap = toCents(cart.entries.find(({ entryNumber }) => entryNumber === 995)?.totalPrice);
  const goods = toCents(cart.subTotal) - toCents(cart.totalDiscounts);
  const parts = goods + wrap + toCents(cart.deliveryCost) + toCents(cart.totalTax);
  expect(toCents(cart.totalPriceWithTax)).toBe(parts);
  const shares = cart.entries.map(
    (entry) => toCents(entry.productDiscount) + Math.round((entry.orderDiscountShare ?? 0) * 100),
  );
  expect(shares.reduce((total, share) => total + share, 0)).toBe(toCents(cart.totalDiscounts));
}

test('a guest fills a bag and signs in, both bags are merged, a voucher applies, and the order is placed once and appears in the history', async () => {
  const jeans = findInStock('trousers');
  const shirt = findInStock('shirt');
  const phone = new Phone(backEnd);

  await phone.signIn(signIns.regular);
  const memberBag = await createBag(phone);
  await addToBag(phone, memberBag, jeans);

  await phone.becomeGuest();
  const guestBag = await createBag(phone);
  expect((await addToBag(phone, guestBag, jeans, 2)).body).toMatchObject({
    quantityAdded: 2,
    entry: { product: { code: jeans } },
  });
  await addToBag(phone, guestBag, shirt);

  await phone.signIn(signIns.regular);
  const merging = { query: { oldCartId: guestBag, toMergeCartGuid: memberBag } };
  const merged = await phone.sendToShop<Cart>('POST', '/carts', merging);
  expect(merged.body.entries.map(({ product, quantity }) => [product.code, quantity])).toEqual([
    [jeans, 3],
    [shirt, 1],
  ]);
  expect((await phone.sendToShop('POST', '/carts', merging)).body).toEqual({
    errors: [{ type: 'CartError', message: 'Cart is not anonymous or guest' }],
  });

  const before = await readBag(phone, 'current');
  expectToAddUp(before);
  await phone.sendToShop('POST', `/carts/${memberBag}/vouchers`, { query: { voucherId: 'welcome15' } });
  const reduced = await readBag(phone, 'current');
  expectToAddUp(reduced);
  expect(reduced.appliedVouchers).toMatchObject([{ voucherCode: 'WELCOME15', voucherType: 'PROMOTION' }]);
  expect(toCents(reduced.totalDiscounts)).toBeGreaterThan(toCents(before.totalDiscounts));

  expect((await phone.shipTo(memberBag, homeAddress)).id).toBeTruthy();
  const taxed = await readBag(phone, 'current');
  expectToAddUp(taxed);
  expect(taxed.totalTax.value).toBeGreaterThan(0);

  expect(await readOfferedVouchers(phone)).toEqual(expect.arrayContaining(['WELCOME15', 'SAVE10']));

  const pay = () =>
    phone.sendToShop<Order>('POST', `/carts/${memberBag}/checkout/payment/cybersource/token/authorization`, {
      query: { cvNumber: '123' },
    });
  const [order, again] = [await pay(), await pay()];
  expect(order.body).toMatchObject({ allocatedOrderNumber: taxed.allocatedOrderNumber, paymentMethod: 'express' });
  expect(order.body.totalPriceWithTax).toEqual(taxed.totalPriceWithTax);
  expect(again.status).toBe(400);

  const { orders } = (await phone.sendToShop<OrderList>('GET', '/omniOrderList')).body;
  expect(orders.filter(({ guid }) => guid === memberBag)).toHaveLength(1);
  expect(orders[0]).toMatchObject({ orderId: order.body.code, channel: 'Online' });
  expect((await phone.sendToShop('GET', '/carts/current')).body).toMatchObject({
    description: { errors: [{ type: 'CartError', reason: 'notFound' }] },
  });

  const next = await createBag(phone);
  await addToBag(phone, next, jeans);
  expect(
    (await phone.sendToShop('POST', `/carts/${next}/vouchers`, { query: { voucherId: 'WELCOME15' } })).body,
  ).toMatchObject({
    errors: [{ message: 'coupon.already.redeemed' }],
  });
  const offeredVouchers = await readOfferedVouchers(phone);
  expect(offeredVouchers).toContain('SAVE10');
  expect(offeredVouchers).not.toContain('WELCOME15');
});

test.each([
  ['NONSENSE', 'coupon.invalid.code.provided'],
  ['BIRTHDAY25', 'coupon.invalid.code.provided'],
  ['SPRING25', 'coupon.not.active.expired'],
  ['TOTEBAG', 'coupon.not.applied.removed'],
])('the voucher %s is refused with %s', async (voucherId, message) => {
  const phone = await new Phone(backEnd).becomeGuest();
  const guid = await createBag(phone);
  await addToBag(phone, guid, findInStock('tee'));
  const answer = await phone.sendToShop('POST', `/carts/${guid}/vouchers`, { query: { voucherId } });
  expect(answer).toMatchObject({ status: 400, body: { errors: [{ message }] } });
});

test('a voucher does not apply while the bag is below its minimum sum, and applies again afterwards', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const guid = await createBag(phone);
  const trousers = findInStock('trousers');
  await addToBag(phone, guid, trousers);
  const redeem = () => phone.sendToShop('POST', `/carts/${guid}/vouchers`, { query: { voucherId: 'SAVE10' } });
  expect(await redeem()).toMatchObject({ status: 200 });
  await phone.sendToShop('DELETE', `/carts/${guid}/entries/0`);
  await addToBag(phone, guid, findInStock('cap'));
  expect(await redeem()).toMatchObject({ body: { errors: [{ message: 'coupon.not.applied.removed' }] } });
  await addToBag(phone, guid, trousers);
  expect((await readBag(phone, guid)).appliedVouchers).toMatchObject([{ code: 'SAVE10' }]);
});

test('the bag shows what is missing for the next offer', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const guid = await createBag(phone);
  await addToBag(phone, guid, findInStock('tee'));
  const { potentialOrderPromotions, potentialProductPromotions, subTotal } = await readBag(phone, guid);
  const missing = (75 - subTotal.value).toFixed(2);
  expect(potentialOrderPromotions.map(({ description }) => description)).toContain(
    `Spend $${missing} more: Free standard shipping from $75`,
  );
  expect(potentialProductPromotions).toMatchObject([{ description: 'Add 1 more: 20% off 2 or more tees' }]);
});

test('the total is right with gift wrap, a free gift and a gift card', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const guid = await createBag(phone);
  await addToBag(phone, guid, findInStock('jacket'), 2);
  await phone.sendToShop('POST', `/carts/${guid}/vouchers`, { query: { voucherId: 'TOTEBAG' } });
  await phone.sendToShop('POST', `/carts/${guid}/update-giftwrap`, {
    query: { hasGiftWrap: 'true', hasGiftMessageOnly: 'false' },
    body: { fromName: 'Ada', toName: 'Bo', message: 'Enjoy' },
  });
  const payment = `/mule/vma/payment/v1/vellUSSite/users/anonymous/carts/${guid}/checkout/payment/giftcard`;
  const card = { giftCardNumber: '600649000000000000025', pin: '1234' };
  await phone.sendRequest('POST', `${payment}/apply`, { body: card });

  const cart = await readBag(phone, guid);
  expectToAddUp(cart);
  expect(cart.entries.map(({ entryNumber, freeGift }) => [entryNumber, freeGift])).toEqual([
    [0, false],
    [990, true],
    [995, false],
  ]);
  expect(cart.entries.at(-1)?.extraInfo).toEqual({ fromName: 'Ada', toName: 'Bo', message: 'Enjoy' });
  expect(cart.additionalPaymentInfos).toMatchObject([{ number: '0025', appliedAmount: { value: 25 } }]);
  expect(toCents(cart.totalPriceWithTaxMinusGiftCard)).toBe(toCents(cart.totalPriceWithTax) - 2500);

  const refused = await phone.sendRequest('POST', `${payment}/place-order`, { body: {} });
  expect(refused.status).toBe(400);
  await phone.sendRequest('POST', `${payment}/apply`, { body: { ...card, giftCardNumber: '600649000000000000500' } });
  await phone.sendToShop('PATCH', `/carts/${guid}/entries/990`, { body: { fulfilled: false } });
  await phone.shipTo(guid, homeAddress);
  const paid = await phone.sendRequest<Order>('POST', `${payment}/place-order`, { body: {} });
  // The bag still counts a declined gift, but the order does not contain it.
  expect([cart.totalItems, cart.totalUnitCount, paid.body.totalItems]).toEqual([3, 3, 2]);
  const balance = await phone.sendRequest('POST', '/mule/vma/payment/v1/vellUSSite/giftcard/check-balance', {
    body: { ...card, giftCardNumber: '600649000000000000500' },
  });
  expect(balance.body).toMatchObject({ giftCardBalance: (50_000 - toCents(paid.body.totalPriceWithTax)) / 100 });
});

test('an order can be cancelled within an hour', async () => {
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  const buy = async () => {
    const guid = await createBag(phone);
    await addToBag(phone, guid, findInStock('tee'));
    await phone.shipTo(guid, homeAddress);
    await phone.sendToShop('POST', `/carts/${guid}/checkout/payment/cybersource/token/authorization`, {
      query: { cvNumber: '123' },
    });
    return guid;
  };
  const cancel = async (guid: string) =>
    (
      await phone.sendRequest('PATCH', `/rest/v2/vellUSSite/orders/${guid}/cancel`, {
        form: { cancelReason: 'Changed My Mind', cancelReasonOther: '' },
        headers: { authorization: `Bearer ${phone.token}` },
      })
    ).body;
  const [first, second] = [await buy(), await buy()];
  expect(await cancel(first)).toEqual({ canceled: true });
  await phone.control({ advance: 3_540_000 });
  const { orders } = (await phone.sendToShop<OrderList>('GET', '/omniOrderList')).body;
  const orderNumber = orders.find(({ guid }) => guid === first)?.orderId;
  const details = await phone.sendRequest<OrderDetails>('POST', '/vma/commerce/v1/orderDetails', {
    body: { orderNumber },
  });
  expect(details.body).toMatchObject({ orderStatus: 'Canceled', enableCancellation: false });
  expect(details.body.cancelledGroup?.cancelledGroupData[0]?.orderLineDetails).toHaveLength(1);

  await phone.control({ advance: 60_001 });
  await phone.signIn(signIns.regular);
  expect(await cancel(second)).toEqual({ canceled: false, errorCode: 'REMORSE_PERIOD_OVER' });
});

test('in India, the token decides which bag is opened, even if the path contains the id of the phone’s last member', async () => {
  const owner = new Phone(backEnd);
  const { customerId } = (await owner.signIn(signIns.regular)).body;
  const guest = await new Phone(backEnd).becomeGuest();
  const india = { headers: { ...appClient, token_type: undefined } };
  const carts = `/omni-ecom-mobile-exp-api/v1/VellIN/users/${customerId}/carts`;
  const { guid } = (await owner.sendRequest<Cart>('POST', carts, india)).body;
  await owner.sendRequest('POST', `${carts}/${guid}/entries`, {
    ...india,
    body: { product: { code: findInStock('tee') } },
  });

  expect((await guest.sendRequest('GET', `${carts}/current`, india)).body).toHaveProperty('_type');
  expect((await guest.sendRequest('GET', `${carts}/${guid}`, india)).status).toBe(400);
  await guest.sendRequest('POST', carts, india);
  expect((await guest.sendRequest('GET', `${carts}/current`, india)).body).not.toHaveProperty('entries');
  const { body } = await owner.sendRequest<Cart>('GET', `${carts}/current`, india);
  expectToAddUp(body);
  expect(body.totalPriceWithTax).toMatchObject({ currencyIso: 'INR', formattedValue: expect.stringMatching(/^₹/) });
});

test('another guest cannot open an order with its number alone', async () => {
  const [buyer, other] = [await new Phone(backEnd).becomeGuest(), await new Phone(backEnd).becomeGuest()];
  const guid = await createBag(buyer);
  await addToBag(buyer, guid, findInStock('tee'));
  await buyer.shipTo(guid, homeAddress);
  const { body } = await buyer.sendRequest<Order>(
    'POST',
    `/mule/vma/payment/v1/vellUSSite/users/anonymous/carts/${guid}/checkout/payment/braintree/place-order`,
    { body: { nonce: 'n', deviceData: '' } },
  );
  expect((await buyer.sendToShop('GET', `/orders/${body.code}`)).status).toBe(200);
  expect((await other.sendToShop('GET', `/orders/${body.code}`)).status).toBe(400);
  const details = (email: string) =>
    other.sendRequest('POST', '/vma/commerce/v1/orderDetails', { body: { email, orderNumber: body.code } });
  expect((await details(homeAddress.email)).status).toBe(200);
  expect((await details('other@example.com')).status).toBe(400);
});

test.each([
  ['a PO box', { line1: 'P.O. Box 12' }],
  ['a military address', { line1: 'Unit 2050', town: 'APO', postalCode: '09012', region: { isocode: 'US-AE' } }],
])('%s gets standard delivery only, and the bag loses a faster mode', async (_, address) => {
  const phone = new Phone(backEnd);
  await phone.becomeGuest();
  const guid = await createBag(phone);
  await addToBag(phone, guid, findInStock('tee'));
  const choose = async (deliveryModeId: string) =>
    (await phone.sendToShop('PUT', `/carts/${guid}/deliverymode`, { query: { deliveryModeId } })).status;
  await phone.shipTo(guid, homeAddress);
  expect(await choose('overnight-ups-gross')).toBe(200);
  await phone.sendToShop('POST', `/carts/${guid}/addresses/delivery`, { body: { ...homeAddress, ...address } });
  const { deliveryModes } = (await phone.sendToShop<DeliveryModeList>('GET', `/carts/${guid}/deliverymodes`)).body;
  expect(deliveryModes.map(({ code }) => code)).toEqual(['ground-net']);
  expect((await readBag(phone, guid)).deliveryMode).toBeUndefined();
  expect(await choose('overnight-ups-gross')).toBe(400);
  await choose('ground-net');
  const cart = await readBag(phone, guid);
  expect(cart).toMatchObject({ deliveryMode: { code: 'ground-net' }, deliveryCost: { value: 8 } });
  expectToAddUp(cart);
});

test('without an address, the bag has no delivery modes; without a delivery mode, the shop accepts no order', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const guid = await createBag(phone);
  await addToBag(phone, guid, findInStock('tee'));
  const { deliveryModes } = (await phone.sendToShop<DeliveryModeList>('GET', `/carts/${guid}/deliverymodes`)).body;
  expect(deliveryModes ?? []).toEqual([]);
  expect((await readBag(phone, guid)).deliveryCost).toBeUndefined();
  // A voucher for free delivery can be entered before the address.
  const voucher = await phone.sendToShop('POST', `/carts/${guid}/vouchers`, { query: { voucherId: 'SHIPFREE' } });
  expect(voucher.status).toBe(200);
  const order = () =>
    phone.sendRequest(
      'POST',
      `/mule/vma/payment/v1/vellUSSite/users/anonymous/carts/${guid}/checkout/payment/braintree/place-order`,
      { body: { nonce: 'n', deviceData: '' } },
    );
  await phone.sendToShop('POST', `/carts/${guid}/addresses/delivery`, { body: homeAddress });
  expect((await order()).status).toBe(400);
  await phone.shipTo(guid, homeAddress);
  expect((await readBag(phone, guid)).deliveryCost?.value).toBe(0);
  expect((await order()).status).toBe(200);
});

test('an order holds no more than five gift cards', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const guid = await createBag(phone);
  const card = findInStock('card');
  await addToBag(phone, guid, card, 4);
  expect((await addToBag(phone, guid, card, 2)).body).toEqual({ statusCode: 'giftCardMaxOrderQuantityExceeded' });
  const { entries, totalTax } = await readBag(phone, guid);
  expect(entries).toMatchObject([{ quantity: 4 }]);
  expect(totalTax.value).toBe(0);
});
