import type { ReservationLine, ReservationReply } from '@/records/cart';
import { hasReservationFailed, readReservation } from './reservationReply';

const createLine = (changes: Partial<ReservationLine>): ReservationLine => ({
  orderLineNumber: 1,
  itemId: '0001',
  orderLineStatus: 'Allocated',
  totalAllocatedQuantity: 1,
  ...changes,
});
const createReply = (customerOrder: ReservationReply['oms_response']['customerOrder']) => ({
  oms_response: { customerOrder },
});
const optionsForAllLines = { isRequested: () => true };

test('a single record is read like a list with one record', () => {
  const place = { originFacilityAliasID: '1103', facilityType: 'CS' as const };
  const single = createReply({ orderLines: { orderLine: createLine({ allocationDetails: place }) } });
  const { reservationItems, requestDetails } = readReservation(single, optionsForAllLines);
  expect(reservationItems).toMatchObject([
    { id: '0001', allocationDetails: [{ ...place, committedDeliveryDate: '' }] },
  ]);
  expect(requestDetails).toMatchObject({ isAllAllocated: true, facilities: ['1103'], facilityTypes: ['CS'] });
});

test.each<[string, ReservationLine[], boolean, number]>([
  ['no line', [], false, -1],
  ['a line of another request', [createLine({ itemId: 'x' })], false, -1],
  [
    'an unallocated line',
    [createLine({}), createLine({ orderLineNumber: 4, orderLineStatus: 'Unallocated' })],
    false,
    4,
  ],
  ['a status that does not count', [createLine({ orderLineStatus: 'Sourced' })], false, 1],
])('with %s the reservation is incomplete', (_what, orderLine, isAllAllocated, maxOrderLineNumber) => {
  const isRequested = ({ itemId }: ReservationLine) => itemId === '0001';
  const { requestDetails } = readReservation(createReply({ orderLines: { orderLine } }), { isRequested });
  expect(requestDetails).toMatchObject({ isAllAllocated, maxOrderLineNumber });
});

test('a message in the reply means that the reservation failed', () => {
  expect(hasReservationFailed(createReply({ messages: { message: [{ severity: 'ERROR', description: 'no' }] } }))).toBe(
    true,
  );
  expect(hasReservationFailed(createReply({}))).toBe(false);
});
