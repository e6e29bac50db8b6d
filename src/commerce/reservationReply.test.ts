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
const all = { isAsked: () => true };

test('single records are read like lists of one', () => {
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
  ['a line of somebody else', [line({ itemId: 'x' })], false, -1],
  ['a line that is missing', [line({}), line({ orderLineNumber: 4, orderLineStatus: 'Unallocated' })], false, 4],
  ['a status that does not count', [line({ orderLineStatus: 'Sourced' })], false, 1],
])('with %s not everything is set aside', (_what, orderLine, isAllAllocated, maxOrderLineNumber) => {
  const isAsked = ({ itemId }: ReservationLine) => itemId === '0001';
  const { requestDetails } = readReservation(reply({ orderLines: { orderLine } }), { isAsked });
  expect(requestDetails).toMatchObject({ isAllAllocated, maxOrderLineNumber });
});

test('a message tells of a failure', () => {
  expect(hasFailed(reply({ messages: { message: [{ severity: 'ERROR', description: 'no' }] } }))).toBe(true);
  expect(hasFailed(reply({}))).toBe(false);
});
