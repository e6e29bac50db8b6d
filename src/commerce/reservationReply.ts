import type { ReservationLine, ReservationReply } from '@/records/cart';
import type { ReservedItem } from './reservations';

type ReadingOptions = {
  /** True if the line belongs to the current request. The reply may contain other lines. */
  isRequested: (line: ReservationLine) => boolean;
  /** Lines with one of these statuses count as reserved. */
  reservedStatuses?: ReservationLine['orderLineStatus'][];
};

const toQuantityText = (quantity?: number) => (quantity === undefined ? undefined : String(Math.trunc(quantity)));

/** Converts the order management system's reply to a reservation. */
export function readReservation(
  { oms_response: { customerOrder } }: ReservationReply,
  { isRequested, reservedStatuses = ['Allocated'] }: ReadingOptions,
) {
  // If there is only one record, the service sends it without an array.
  const lines = [customerOrder.orderLines?.orderLine ?? []].flat().filter(isRequested);
  const reservationItems = lines.map(
    (line): ReservedItem => ({
      id: line.itemId ?? '',
      isAllocated: reservedStatuses.includes(line.orderLineStatus),
      shipVia: line.shippingInfo?.shipVia ?? '',
      referenceField6: line.referenceFields?.referenceField6 ?? '',
      orderedQuantity: toQuantityText(line.orderedQuantity),
      availableQty: toQuantityText(line.availableQty),
      totalAllocatedQuantity: toQuantityText(line.totalAllocatedQuantity),
      allocationDetails: [line.allocationDetails ?? []]
        .flat()
        .map((detail) => ({ ...detail, committedDeliveryDate: detail.committedDeliveryDate ?? '' })),
    }),
  );
  const items = lines.map((line) => ({
    sku: line.itemId ?? '',
    allocatedQuantity: line.totalAllocatedQuantity ?? 0,
    orderLineNumber: line.orderLineNumber || -1,
    isAllocated: reservedStatuses.includes(line.orderLineStatus),
  }));
  const places = reservationItems.flatMap(({ allocationDetails }) => allocationDetails);
  return {
    reservationItems,
    skipRequest: false,
    requestDetails: {
      items,
      maxOrderLineNumber: Math.max(-1, ...items.map(({ orderLineNumber }) => orderLineNumber)),
      isAllAllocated: items.length > 0 && items.every(({ isAllocated }) => isAllocated),
      notAllocatedItems: items.filter(({ isAllocated }) => !isAllocated),
      facilities: places.flatMap(({ originFacilityAliasID }) => originFacilityAliasID ?? []),
      facilityTypes: places.flatMap(({ facilityType }) => facilityType ?? []),
    },
    show2Day: customerOrder.show2Day,
  };
}

export type RequestDetails = ReturnType<typeof readReservation>['requestDetails'];

/** True if the reservation failed. The service only sends a message in this case. */
export const hasReservationFailed = ({ oms_response: { customerOrder } }: ReservationReply) =>
  Boolean(customerOrder.messages?.message?.length);
