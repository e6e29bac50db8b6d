import type { ReservationLine, ReservationReply } from '@/records/cart';
import { hasFailed, readReservation } from './reservationReply';

const line = (changes: Partial<ReservationLine>): ReservationLine => ({
  orderLineNumber: 1,
  itemId: '0001',
  orderLineStatus: 'Allocated',
  totalAllocatedQuantity: 1,
  ...changes,
});
const reply = (customerOrder: ReservationReply['oms_response']['customerOrder']) => ({
  oms_response: { customerOrder },
});
const all = { isRequested: () => true };

test('a single record is read like a list with one record', () => {
  const place = { originFacilityAliasID: '1103', facilityType: 'CS' as const };
  const single = reply({ orderLines: { orderLine: line({ allocationDetails: place }) } });
  const { reservationItems, requestDetails } = readReservation(single, all);
  expect(reservationItems).toMatchObject([
    { id: '0001', allocationDetails: [{ ...place, committedDeliveryDate: '' }] },
  ]);
  expect(requestDetails).toMatchObject({ isAllAllocated: true, facilities: ['1103'], facilityTypes: ['CS'] });
});

test.each<[string, ReservationLine[], boolean, number]>([
  ['no line', [], false, -1],
  ['a line of another request', [line({ itemId: 'x' })], false, -1],
  ['an unallocated line', [line({}), line({ orderLineNumber: 4, orderLineStatus: 'Unallocated' })], false, 4],
  ['a status that does not count', [line({ orderLineStatus: 'Sourced' })], false, 1],
])('with %s the reservation is incomplete', (_what, orderLine, isAllAllocated, maxOrderLineNumber) => {
  const isRequested = ({ itemId }: ReservationLine) => itemId === '0001';
  const { requestDetails } = readReservation(reply({ orderLines: { orderLine } }), { isRequested });
  expect(requestDetails).toMatchObject({ isAllAllocated, maxOrderLineNumber });
});

test('a message in the reply means that the reservation failed', () => {
  expect(hasFailed(reply({ messages: { message: [{ severity: 'ERROR', description: 'no' }] } }))).toBe(true);
  expect(hasFailed(reply({}))).toBe(false);
});
