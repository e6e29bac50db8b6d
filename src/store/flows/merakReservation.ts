import { hasReservationFailed, readReservation } from '@/commerce/reservationReply';
import { getReservedItemsFromStorage, type ReservedItem, setReservedItemsToStorage } from '@/commerce/reservations';
import { removeMultiSpaces } from '@/commerce/text';
import { VellDTO } from '@/commerce/vellDto';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { createPersonQueue } from '@/core/waiting';
import { merakDataSource } from '@/data';
import type { StockReservationRequest } from '@/data/merak/checkout';
import type { Address } from '@/records/address';
import type { CartEntry, ReservationLine } from '@/records/cart';
import type { ReservationShortage } from '@/records/india';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators, type ReservationDetails } from '../slices/cart';
import { getState } from '../state';

type BagToReserve = { allocatedOrderNumber?: string; entries: CartEntry[] };

const request = cartActionCreators.reserveItems;
const { EPOCH_RESERVATION, NO_RESERVATION } = VellDTO.ReservationType;

export const getReservationSettings = () => {
  const { c_reservationType = NO_RESERVATION, ...settings } =
    getState().baseStore.data.sitePreferencesforAMAmarket ?? {};
  return { ...settings, c_reservationType };
};

const toReservationAddress = ({ line1 = '', line2, town = '', region, postalCode = '' }: Partial<Address>) => ({
  AddressLine1: line1,
  AddressLine2: removeMultiSpaces(line2),
  City: town,
  State: region?.isocodeShort ?? '',
  Country: region?.countryIso ?? '',
  PostalCode: postalCode,
});

/** Finds the reservations of an earlier attempt for this bag, even if the app was closed in the meantime. */
async function findEarlierReservations(): Promise<ReservedItem[]> {
  const items = getState().cart.reservationDetails?.reservationItems ?? [];
  const reserved = items.filter(({ isAllocated, allocationDetails: [first] }) => isAllocated && first?.reservationID);
  return reserved.length ? reserved : ((await getReservedItemsFromStorage()) ?? []);
}

const toCancellation = (
  { id, totalAllocatedQuantity, allocationDetails: [first] }: ReservedItem,
  OrganizationCode?: string,
) => ({
  ItemID: id,
  OrganizationCode,
  QtyToBeCancelled: totalAllocatedQuantity,
  ReservationID: first?.reservationID,
  ShipNode: first?.shipNode,
  ShipDate: first?.committedShipDate,
});

async function createReservationRequest({ entries }: BagToReserve): Promise<StockReservationRequest> {
  const { c_reservationType, c_epochReservationTime, c_epochOrganisationCode } = getReservationSettings();
  const { deliveryAddress = {}, guid = '' } = getState().cart.data;
  const ShippingAddress = toReservationAddress(deliveryAddress);
  const before = await findEarlierReservations();
  return {
    ModifyReservations: {
      c_reservationType,
      CancelReservations: {
        CancelReservation: before.map((item) => toCancellation(item, c_epochOrganisationCode)),
      },
      Promise: {
        PromiseLines: {
          CartId: guid,
          PromiseLine: entries.map(({ product, quantity, lineNumber }, i) => ({
            ReservationParameters: { ReservationID: '' },
            LineId: (c_reservationType !== EPOCH_RESERVATION && lineNumber) || i + 1,
            ItemID: product.code,
            RequiredQty: String(quantity),
            ShippingAddress,
          })),
        },
        ReservationDuration: c_epochReservationTime?.toString(),
        OrganizationCode: c_epochOrganisationCode,
      },
    },
  };
}

const reserve = flow({
  request,
  call: async (bag: BagToReserve, _expiredAt?: number) =>
    merakDataSource.cart.reserveItems(await createReservationRequest(bag)),
  result: async (reply, dispatch, [{ allocatedOrderNumber, entries }, expiredAt]): Promise<ReservationDetails> => {
    const isRequested = ({ itemId }: Pick<ReservationLine, 'itemId'>) =>
      entries.some(({ product }) => product.code === itemId);
    const reservation = { ...readReservation(reply, { isRequested }), allocatedOrderNumber, expiredAt };
    await setReservedItemsToStorage(reservation.reservationItems.filter(({ isAllocated }) => isAllocated));
    cartActionCreators.setReservationDetails(dispatch, reservation);
    if (hasReservationFailed(reply)) throw createAndLogVellsError({ errorType: 'ReservationFailed' });
    if (!reservation.requestDetails.isAllAllocated)
      throw createAndLogVellsError({ devNote: `Order: ${allocatedOrderNumber}`, errorType: 'OutOfStock' });
    return reservation;
  },
});

const isShortage = (body: unknown): body is ReservationShortage =>
  (body as Partial<ReservationShortage> | undefined)?.errors?.[0]?.error?.ErrorCode === 'EXTNInvRes';

/**
 * Returns how many units are left of each product of which the shop has too few. The bag shows this number next to the
 * product.
 */
const toScarceItems = ({ errors }: ReservationShortage, entries: CartEntry[]): ReservedItem[] =>
  (errors[0]?.items ?? []).map(({ errorItem: { Id = '', AvailableQty = 0 } }) => ({
    id: Id,
    isAllocated: false,
    shipVia: '',
    orderedQuantity: String(entries.find(({ product }) => product.code === Id)?.quantity ?? ''),
    availableQty: String(Math.trunc(AvailableQty)),
    allocationDetails: [],
  }));

async function reserveOrSkip(dispatch: Dispatch, bag: BagToReserve): Promise<ReservationDetails> {
  const { allocatedOrderNumber, entries } = bag;
  const { c_reservationType, c_epochReservationTime: hours } = getReservationSettings();
  if (c_reservationType === NO_RESERVATION) {
    const skipped = { allocatedOrderNumber, reservationItems: [], skipRequest: true };
    cartActionCreators.setReservationDetails(dispatch, skipped);
    request.done(dispatch, skipped);
    return skipped;
  }
  try {
    // If the shop has no setting for the duration, the reservation has no known end.
    return await reserve(dispatch, bag, hours ? Date.now() + hours * 3_600_000 : undefined);
  } catch (error) {
    const { responseBody } = error as VellsException;
    if (isShortage(responseBody)) {
      const reservationItems = toScarceItems(responseBody, entries);
      cartActionCreators.setReservationDetails(dispatch, {
        allocatedOrderNumber,
        reservationItems,
        skipRequest: false,
      });
    }
    throw error;
  }
}

const queueReservation = createPersonQueue();

/**
 * Reserves the bag before the payment, and releases the reservation of an earlier attempt. Attempts run one at a time,
 * because a reservation that is not stored yet could not be released.
 */
export const reserveItemsMerakChainActionCreator = (
  dispatch: Dispatch,
  bag: BagToReserve,
): Promise<ReservationDetails> => queueReservation(() => reserveOrSkip(dispatch, bag));
