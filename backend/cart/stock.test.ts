import type { AvailabilityReply, Cart, ReservationReply } from '../../src/records/cart.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { findInStock, Phone } from '../testing.ts';

let backEnd: BackEnd;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());

test('stock in the warehouse can be reserved, but not more than there is', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const { guid } = (await phone.sendToShop<Cart>('POST', '/carts')).body;
  await phone.sendToShop('POST', `/carts/${guid}/entries`, {
    body: { product: { code: findInStock('tee') }, quantity: 2 },
  });
  const { body: cart } = await phone.sendToShop<Cart>('GET', `/carts/${guid}`);
  const [entry] = cart.entries;
  const items = [
    { productCode: entry?.product.code, facility: 'DC' },
    { productCode: '1', facility: 'DC' },
  ];
  const { body } = await phone.sendRequest<AvailabilityReply>(
    'POST',
    '/vma/commerce/v1/services/atc/availability/getMultiAvailabilityList',
    { body: { availabilityRequest: { country: 'US', availabilityCriteria: { items } } } },
  );
  expect(body.availability.availabilityDetails.availabilityDetail).toMatchObject([
    { itemName: entry?.product.code, atcStatus: 'In Stock', atcQuantity: entry?.product.stock.stockLevel },
    { itemName: 1, atcStatus: 'Out of Stock' },
  ]);

  const reserve = async (quantity?: number) => {
    const entries = [{ ...entry, quantity }];
    const path = '/vma/commerce/v1/vellUSSite/oms/reservation';
    const reply = await phone.sendRequest<ReservationReply>('POST', path, { body: { ...cart, entries } });
    return reply.body.oms_response.customerOrder.orderLines?.orderLine;
  };
  expect(await reserve(2)).toMatchObject([
    { orderLineNumber: 1, orderLineStatus: 'Allocated', totalAllocatedQuantity: 2 },
  ]);
  const stockLevel = (entry?.product.stock.stockLevel ?? 0) - 2;
  const later = await phone.sendToShop<Cart>('GET', `/carts/${guid}`);
  expect(later.body.entries[0]?.product).toMatchObject({ stock: { stockLevel } });
  expect(await reserve(5000)).toMatchObject([{ orderLineStatus: 'Unallocated', totalAllocatedQuantity: 0 }]);
  const tooMany = await phone.sendToShop('PATCH', `/carts/${guid}/entries/0`, { body: { quantity: 9 } });
  expect(tooMany.body).toEqual({ statusCode: 'maxOrderQuantityExceeded' });
});
