import {
  isBackOrderItem,
  isBopisOnlyCart,
  isCartContainsEGiftCard,
  isCartContainsOnlyGiftCard,
} from '@/commerce/entries';
import { createAndLogVellsError } from '@/core/errors';
import { vellsDataSource } from '@/data';
import type { BaseStore } from '@/records/baseStore';
import type { CartEntry, ReservationLine } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { type CartData, cartActionCreators, type ReservationDetails } from '../slices/cart';
import { getState } from '../state';

type Wanted = { allocatedOrderNumber?: string; entries: CartEntry[]; avsVerified?: boolean; isESW?: boolean };

const request = cartActionCreators.reserveItems;
const lifetime = 25 * 60_000;
const settings = (): Partial<BaseStore> => getState().baseStore.data;

/** "ALWAYS", "LIMITED" for what is nearly sold out, or not at all. Nothing has to be set aside for gift cards. */
function needsReservation(entries: CartEntry[]) {
  const policy = settings().makeReservation;
  const isScarce = ({ product }: CartEntry) => (product.stock?.stockLevel ?? 0) <= 5;
  return (
    (policy === 'ALWAYS' || (policy === 'LIMITED' && entries.some(isScarce))) &&
    !isCartContainsOnlyGiftCard(entries) &&
    !isCartContainsEGiftCard(entries)
  );
}

/** The order management wants no promotions, and a name even for what is picked up. */
const cartToReserve = ({ entries = [], deliveryAddress, ...cart }: CartData) => ({
  ...cart,
  appliedOrderPromotions: [],
  appliedProductPromotions: [],
  potentialOrderPromotions: [],
  potentialProductPromotions: [],
  entries: entries.map((entry) => ({
    ...entry,
    product: {
      ...entry.product,
      potentialPromotions: [],
      backOrder: isBackOrderItem(entry),
    },
  })),
  deliveryAddress: isBopisOnlyCart(entries)
    ? { ...deliveryAddress, firstName: 'dummy', lastName: 'dummy' }
    : deliveryAddress,
});

const isAllocated = ({ orderLineStatus }: ReservationLine) => ['Allocated', 'Sourced'].includes(orderLineStatus);

const itemOf = (line: ReservationLine) => ({
  id: String(line.itemId ?? ''),
  isAllocated: isAllocated(line),
  shipVia: line.shippingInfo?.shipVia ?? '',
  referenceField6: line.referenceFields?.referenceField6 ?? '',
  allocationDetails: (line.allocationDetails ?? []).map((detail) => ({
    committedDeliveryDate: detail.committedDeliveryDate ?? '',
    allocationType: detail.allocationType,
    facilityType: detail.facilityType,
    originFacilityAliasID: detail.originFacilityAliasID,
  })),
});

function summaryOf(lines: ReservationLine[]) {
  const items = lines.map((line) => ({
    sku: String(line.itemId ?? ''),
    allocatedQuantity: line.totalAllocatedQuantity ?? 0,
    orderLineNumber: line.orderLineNumber ?? -1,
    isAllocated: isAllocated(line),
  }));
  const details = lines.flatMap(({ allocationDetails = [] }) => allocationDetails);
  return {
    items,
    maxOrderLineNumber: Math.max(-1, ...items.map(({ orderLineNumber }) => orderLineNumber)),
    isAllAllocated: items.length > 0 && items.every((item) => item.isAllocated),
    notAllocatedItems: items.filter((item) => !item.isAllocated),
    facilities: details.map(({ originFacilityAliasID }) => originFacilityAliasID),
    facilityTypes: details.map(({ facilityType }) => facilityType),
  };
}

/** Gifts may run out. */
const isMissing = (line: ReservationLine) => !isAllocated(line) && line.referenceFields?.referenceField6 !== 'GWP';

function whyMissing({ allocatedOrderNumber, avsVerified }: Wanted) {
  // A store could send it, if only the address were sure.
  const errorType = avsVerified || !settings().isSfsEligible ? 'OutOfStock' : 'UnverifiedAddress';
  return createAndLogVellsError({ devNote: `Order: ${allocatedOrderNumber}`, errorType });
}

const reserve = flow({
  request,
  call: ({ isESW }: Wanted, _expiredAt: number) => {
    const store = settings();
    return vellsDataSource.cart.reserveItems({
      cart: cartToReserve(getState().cart.data),
      isSfsEligible: store.isSfsEligible ?? false,
      hfrQuantityLimit: store.sfsHfrQuantityLimit,
      omsShipCode: store.defaultDeliveryMode?.omsShipCode,
      reservationDeliveryDaysConfig: store.reservationDeliveryDaysConfig,
      omsStoreCode: store.omsStoreCode,
      dcGroupQuantityConfig: store.dcGroupQuantityConfig,
      isESW,
      sfs2DayShipping: store.sfs2DayShipping ?? false,
    });
  },
  result: ({ oms_response: { customerOrder } }, dispatch, [wanted, expiredAt]): ReservationDetails => {
    const numbers = wanted.entries.map(({ lineNumber }) => lineNumber);
    // A single line comes without a list.
    const lines = [customerOrder.orderLines.orderLine]
      .flat()
      .filter(({ orderLineNumber }) => numbers.includes(orderLineNumber));
    const reservation = {
      reservationItems: lines.map(itemOf),
      allocatedOrderNumber: wanted.allocatedOrderNumber,
      skipRequest: false,
      expiredAt,
      requestDetails: summaryOf(lines),
      show2Day: customerOrder.show2Day,
    };
    cartActionCreators.setReservationDetails(dispatch, reservation);
    if (customerOrder.messages?.message?.length)
      throw createAndLogVellsError({ devNote: 'Reservation', errorType: 'ReservationFailed' });
    if (lines.some(isMissing)) throw whyMissing(wanted);
    return reservation;
  },
});

/** Sets the bag aside until it is paid. Where that fails, the order says in the end whether there is enough. */
export async function reserveItemsChainActionCreator(dispatch: Dispatch, wanted: Wanted): Promise<ReservationDetails> {
  const expiredAt = Date.now() + lifetime;
  if (needsReservation(wanted.entries)) {
    const reservation = await reserve(dispatch, wanted, expiredAt).catch(() => undefined);
    if (reservation) return reservation;
  }
  const { allocatedOrderNumber } = wanted;
  const skipped = { reservationItems: [], allocatedOrderNumber, skipRequest: true, expiredAt };
  cartActionCreators.setReservationDetails(dispatch, skipped);
  request.done(dispatch, skipped);
  return skipped;
}
