import {
  isBackOrderItem,
  isBopisOnlyCart,
  isCartContainsEGiftCard,
  isCartContainsOnlyGiftCard,
} from '@/commerce/entries';
import { hasReservationFailed, readReservation } from '@/commerce/reservationReply';
import { hasReservationExpired } from '@/commerce/reservations';
import { createAndLogVellsError } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { createStoredData } from '@/core/storage';
import { vellsDataSource } from '@/data';
import type { BaseStore } from '@/records/baseStore';
import type { CartEntry } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { type CartData, cartActionCreators, type ReservationDetails } from '../slices/cart';
import { getState } from '../state';

type BagToReserve = { allocatedOrderNumber?: string; entries: CartEntry[]; avsVerified?: boolean; isESW?: boolean };

/** How an edition interprets the reply of the order management system. */
type ReplyRules = {
  getReadingOptions: (entries: CartEntry[]) => Parameters<typeof readReservation>[1];
  isEnough: (reservation: ReturnType<typeof readReservation>) => boolean;
  /**
   * If true, the request also says which products are back orders, and whether two-day shipping from stores is allowed.
   */
  isDetailed?: boolean;
};

const request = cartActionCreators.reserveItems;
const reservationLifetime = 25 * 60_000;
const isReservation = (data: unknown): data is ReservationDetails =>
  isRecord(data) && Array.isArray(data.reservationItems);
const storedReservation = createStoredData('reservation', isReservation);

/** Restores the reservation after a restart. Otherwise the shopper's own reserved stock would count as sold. */
export async function restoreReservation(dispatch: Dispatch) {
  const before = await storedReservation.get();
  const { data, reservationDetails } = getState().cart;
  if (reservationDetails || !before || hasReservationExpired(before)) return;
  if (before.allocatedOrderNumber === data.allocatedOrderNumber)
    cartActionCreators.setReservationDetails(dispatch, before);
}

const getBaseStore = (): Partial<BaseStore> => getState().baseStore.data;

/**
 * Returns true if the shop's policy is "ALWAYS", or if it is "LIMITED" and a product is nearly sold out. Gift cards
 * need no reservation.
 */
function needsReservation(entries: CartEntry[]) {
  const policy = getBaseStore().makeReservation;
  const isScarce = ({ product }: CartEntry) => (product.stock?.stockLevel ?? 0) <= 5;
  return (
    (policy === 'ALWAYS' || (policy === 'LIMITED' && entries.some(isScarce))) &&
    !isCartContainsOnlyGiftCard(entries) &&
    !isCartContainsEGiftCard(entries)
  );
}

/** The order management system accepts no promotions, and requires a name even for a pickup. */
const toReservationCart = ({ entries = [], deliveryAddress, ...cart }: CartData, isDetailed: boolean) => ({
  ...cart,
  appliedOrderPromotions: [],
  appliedProductPromotions: [],
  potentialOrderPromotions: [],
  potentialProductPromotions: [],
  entries: entries.map((entry) => ({
    ...entry,
    product: { ...entry.product, potentialPromotions: [], ...(isDetailed && { backOrder: isBackOrderItem(entry) }) },
  })),
  deliveryAddress: isBopisOnlyCart(entries)
    ? { ...deliveryAddress, firstName: 'dummy', lastName: 'dummy' }
    : deliveryAddress,
});

function createMissingStockError({ allocatedOrderNumber, avsVerified }: BagToReserve) {
  // If the address were verified, a store could ship the product. So the error is about the address.
  const errorType = avsVerified || !getBaseStore().isSfsEligible ? 'OutOfStock' : 'UnverifiedAddress';
  return createAndLogVellsError({ devNote: `Order: ${allocatedOrderNumber}`, errorType });
}

/**
 * Creates the flow that reserves the products in the bag. If the reservation fails, the checkout continues, and the
 * shop checks the stock when it places the order.
 */
export function createReservationFlow({ getReadingOptions, isEnough, isDetailed = false }: ReplyRules) {
  const reserve = flow({
    request,
    call: ({ isESW }: BagToReserve, _expiredAt: number) => {
      const store = getBaseStore();
      return vellsDataSource.cart.reserveItems({
        cart: toReservationCart(getState().cart.data, isDetailed),
        isSfsEligible: store.isSfsEligible ?? false,
        hfrQuantityLimit: store.sfsHfrQuantityLimit,
        omsShipCode: store.defaultDeliveryMode?.omsShipCode,
        reservationDeliveryDaysConfig: store.reservationDeliveryDaysConfig,
        omsStoreCode: store.omsStoreCode,
        dcGroupQuantityConfig: store.dcGroupQuantityConfig,
        isESW,
        ...(isDetailed && { sfs2DayShipping: store.sfs2DayShipping ?? false }),
      });
    },
    result: (reply, dispatch, [bag, expiredAt]): ReservationDetails => {
      const { allocatedOrderNumber, entries } = bag;
      const reservation = { ...readReservation(reply, getReadingOptions(entries)), allocatedOrderNumber, expiredAt };
      cartActionCreators.setReservationDetails(dispatch, reservation);
      if (hasReservationFailed(reply))
        throw createAndLogVellsError({ devNote: 'Reservation', errorType: 'ReservationFailed' });
      if (!isEnough(reservation)) throw createMissingStockError(bag);
      void storedReservation.set(reservation);
      return reservation;
    },
  });

  return async (dispatch: Dispatch, bag: BagToReserve): Promise<ReservationDetails> => {
    if (needsReservation(bag.entries)) {
      const reservation = await reserve(dispatch, bag, Date.now() + reservationLifetime).catch(() => undefined);
      if (reservation) return reservation;
    }
    const { allocatedOrderNumber } = bag;
    const skipped = { reservationItems: [], allocatedOrderNumber, skipRequest: true };
    cartActionCreators.setReservationDetails(dispatch, skipped);
    void storedReservation.remove();
    request.done(dispatch, skipped);
    return skipped;
  };
}

export const reserveItemsChainActionCreator = createReservationFlow({
  getReadingOptions: (entries) => ({
    isRequested: ({ orderLineNumber }) => entries.some(({ lineNumber }) => lineNumber === orderLineNumber),
    reservedStatuses: ['Allocated', 'Sourced'],
  }),
  isDetailed: true,
  /** The order is possible even if free gifts are out of stock. */
  isEnough: ({ reservationItems }) =>
    reservationItems.every(({ isAllocated, referenceField6 }) => isAllocated || referenceField6 === 'GWP'),
});
