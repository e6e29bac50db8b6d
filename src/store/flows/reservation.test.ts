import { vellsDataSource } from '@/data';
import type { CartEntry, ReservationLine, ReservationReply } from '@/records/cart';
import { actionCreators } from '../actions';
import { chainActionCreators } from '../chains';
import { requestResult } from '../selectors';
import { withStore } from '../testing';

const { dispatch, getState } = withStore();
const { reserveItems, multiAvailabilityCheck } = chainActionCreators().cart;

const createEntry = (lineNumber: number, stockLevel: number, pdpGroupId = '100370006') =>
  ({ lineNumber, quantity: 1, product: { code: `p${lineNumber}`, pdpGroupId, stock: { stockLevel } } }) as CartEntry;
const createLine = (orderLineNumber: number, orderLineStatus: string, referenceField6 = '') =>
  ({
    orderLineNumber,
    itemId: `p${orderLineNumber}`,
    orderLineStatus,
    referenceFields: { referenceField6 },
  }) as ReservationLine;

const createReply = (orderLine: ReservationLine | ReservationLine[], message: object[] = []) =>
  ({ oms_response: { customerOrder: { orderLines: { orderLine }, messages: { message } } } }) as ReservationReply;

function setBaseStore(settings: object) {
  actionCreators.baseStore.forceUpdate(dispatch, settings);
}
const reserve = (entries: CartEntry[], avsVerified = false) =>
  reserveItems(dispatch, { allocatedOrderNumber: '7', entries, avsVerified, isESW: false });

let reserveItemsSpy: jest.SpyInstance;
beforeEach(() => {
  reserveItemsSpy = jest.spyOn(vellsDataSource.cart, 'reserveItems');
});
afterEach(() => jest.restoreAllMocks());

test.each([
  ['always', 'ALWAYS', [createEntry(1, 90)], 1],
  ['if a product is nearly sold out', 'LIMITED', [createEntry(1, 90), createEntry(2, 5)], 1],
  ['not if there is enough stock', 'LIMITED', [createEntry(1, 6)], 0],
  ['never', 'NEVER', [createEntry(1, 0)], 0],
  ['not for an electronic gift card', 'ALWAYS', [createEntry(1, 0), createEntry(2, 0, 'vellgiftcards')], 0],
  ['not for gift cards alone', 'ALWAYS', [createEntry(1, 0, 'PhysicalGiftCard')], 0],
])('reserving the bag: %s', async (_when, makeReservation, entries, calls) => {
  setBaseStore({ makeReservation });
  reserveItemsSpy.mockResolvedValue(createReply([]));
  expect(await reserve(entries)).toMatchObject({ skipRequest: !calls, allocatedOrderNumber: '7' });
  expect(reserveItemsSpy).toHaveBeenCalledTimes(calls);
  expect(requestResult(getState(), 'cart', 'reserveItems')).toMatchObject({ status: 3 });
});

test.each([
  ['everything is reserved', createReply([createLine(1, 'Allocated'), createLine(2, 'Sourced')]), false],
  ['one line comes without a list', createReply(createLine(1, 'Allocated')), false],
  [
    'only a free gift is out of stock',
    createReply([createLine(1, 'Allocated'), createLine(2, 'Unallocated', 'GWP')]),
    false,
  ],
  [
    'a product that was not requested is out of stock',
    createReply([createLine(1, 'Allocated'), createLine(9, 'Unallocated')]),
    false,
  ],
  ['a product is out of stock', createReply([createLine(1, 'Allocated'), createLine(2, 'Unallocated')]), true],
  ['the service reports an error', createReply([createLine(1, 'Allocated')], [{ description: 'no' }]), true],
])('whether a reservation is used if %s', async (_what, reply, skipRequest) => {
  setBaseStore({ makeReservation: 'ALWAYS' });
  reserveItemsSpy.mockResolvedValue(reply);
  const reservation = await reserve([createEntry(1, 9), createEntry(2, 9)]);
  expect(reservation.skipRequest).toBe(skipRequest);
  expect(getState().cart.reservationDetails).toEqual(reservation);
  expect(getState().cart.hasPendingRequest).toBe(false);
});

test('the order continues if the reservation service fails', async () => {
  setBaseStore({ makeReservation: 'ALWAYS' });
  reserveItemsSpy.mockRejectedValue(new Error('away'));
  expect(await reserve([createEntry(1, 9)])).toMatchObject({ skipRequest: true, reservationItems: [] });
});

test.each([
  ['the warehouse', { allocationType: 'SHIPPING', facilityType: 'DC' }, [1, 0], [1, 0]],
  ['a store that ships it', { allocationType: 'SHIPPING', facilityType: 'CS' }, [1, 0], [0, 0]],
  ['the pickup store', { allocationType: 'PICKUP', facilityType: 'CS' }, [0, 1], [0, 0]],
])(
  'the last piece is available to the shopper if %s has reserved it for this order',
  async (_where, place, stock, inWarehouse) => {
    const item = { id: 'p1', isAllocated: true, shipVia: '', totalAllocatedQuantity: '1', allocationDetails: [place] };
    actionCreators.cart.forceUpdate(dispatch, { allocatedOrderNumber: '7' });
    const reservation = { reservationItems: [item], skipRequest: false, allocatedOrderNumber: '7' };
    actionCreators.cart.setReservationDetails(dispatch, reservation);
    const line = { itemName: 'p1', atcQuantity: 0, dcGroupQuantity: 0 };
    const availabilityDetail = ['ECOM-GLOBAL-DC', 'BOPIS-GLOBAL-STORE'].map((viewName) => ({ ...line, viewName }));
    const reply = { availability: { availabilityDetails: { availabilityDetail } } } as never;
    jest.spyOn(vellsDataSource.cart, 'multiAvailabilityCheck').mockResolvedValue(reply);
    const availabilities = await multiAvailabilityCheck(dispatch, { entries: [createEntry(1, 0)] });
    expect(availabilities.map(({ atcQuantity }) => atcQuantity)).toEqual(stock);
    expect(availabilities.map(({ dcGroupQuantity }) => dcGroupQuantity)).toEqual(inWarehouse);
  },
);

test('the stock is requested for the warehouse and the store', async () => {
  const check = jest.spyOn(vellsDataSource.cart, 'multiAvailabilityCheck');
  const entries = [createEntry(1, 9), createEntry(2, 9)];
  const availabilities = await multiAvailabilityCheck(dispatch, { entries, storeId: '1103' });
  expect(check.mock.calls[0]?.[0].items.map(({ productCode, facility }) => productCode + facility)).toEqual([
    'p1DC',
    'p2DC',
    'p11103',
    'p21103',
  ]);
  expect(availabilities).toContainEqual(expect.objectContaining({ itemName: 'p2', requestedQuantity: 1 }));

  setBaseStore({ availabilityCallLookup: false });
  expect(await multiAvailabilityCheck(dispatch, { entries })).toEqual([{ skipRequest: true }]);
  expect(check).toHaveBeenCalledTimes(1);
  expect(getState().cart.multiAvailability).toEqual([{ skipRequest: true }]);
});

test.each([
  ['a product is out of stock', [createLine(1, 'Unallocated')], 0],
  ['it has expired', [createLine(1, 'Allocated'), createLine(2, 'Unallocated', 'GWP')], 26],
])('after a restart an invalid reservation is not restored: %s', async (_what, lines, minutes) => {
  setBaseStore({ makeReservation: 'ALWAYS', availabilityCallLookup: true });
  reserveItemsSpy.mockResolvedValue(createReply(lines));
  const entries = [createEntry(1, 9), createEntry(2, 9)];
  await reserve(entries);
  actionCreators.cart.init(dispatch);
  actionCreators.cart.forceUpdate(dispatch, { allocatedOrderNumber: '7' });
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + minutes * 60_000);
  await multiAvailabilityCheck(dispatch, { entries });
  expect(getState().cart.reservationDetails).toBeUndefined();
});
