import sumBy from 'lodash/sumBy';
import type { Availability } from '@/commerce/availability';
import { hasReservationExpired, type ReservedItem } from '@/commerce/reservations';
import { vellsDataSource } from '@/data';
import type { AvailabilityDetail, CartEntry } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { restoreReservation } from './reservation';

type StockCheck = { entries: CartEntry[]; storeId?: string };

const request = cartActionCreators.availabilityCheck;

/**
 * Returns the units that are reserved for this order. The shop counts them as sold, but this shopper can still buy
 * them.
 */
function findReservedItems(orderNumber: string | undefined, code: string) {
  const { reservationDetails: reservation } = getState().cart;
  if (reservation?.allocatedOrderNumber !== orderNumber || hasReservationExpired(reservation)) return [];
  return reservation?.reservationItems.filter(({ id }) => id === code) ?? [];
}

const sumQuantities = (items: ReservedItem[]) =>
  sumBy(items, ({ totalAllocatedQuantity = 0 }) => Number(totalAllocatedQuantity));

export const getReservedQuantity = (orderNumber: string | undefined, code: string) =>
  sumQuantities(findReservedItems(orderNumber, code));

/**
 * Adds the units that are reserved for this order to the available stock of the place that holds them: the pickup
 * store, or the place that ships them.
 */
function addReservedStock(detail: AvailabilityDetail): Partial<AvailabilityDetail> {
  const { atcQuantity = 0, dcGroupQuantity = 0, itemName, viewName } = detail;
  const reservedItems = findReservedItems(getState().cart.data.allocatedOrderNumber, itemName).filter(
    ({ allocationDetails: [place] }) => (place?.allocationType === 'PICKUP') === (viewName === 'BOPIS-GLOBAL-STORE'),
  );
  if (reservedItems.length === 0) return detail;
  // Stock that a store ships does not count as warehouse stock, because a store ships only to a verified address.
  const inWarehouse = reservedItems.filter(({ allocationDetails: [place] }) => place?.facilityType !== 'CS');
  return {
    ...detail,
    atcQuantity: atcQuantity + sumQuantities(reservedItems),
    dcGroupQuantity: dcGroupQuantity + sumQuantities(inWarehouse),
  };
}

const checkStock = flow({
  request,
  call: ({ entries, storeId = getState().shopTheStore?.data.preferredStore?.storeId }: StockCheck) => {
    const places = storeId ? ['DC', storeId] : ['DC'];
    return vellsDataSource.cart.multiAvailabilityCheck({
      items: places.flatMap((facility) =>
        entries.map(({ product }) => ({ productCode: product.code ?? '', facility })),
      ),
    });
  },
  result: async ({ availability }, dispatch, [{ entries }]): Promise<Availability[]> => {
    await restoreReservation(dispatch);
    return (availability.availabilityDetails.availabilityDetail ?? []).map((detail) => ({
      ...addReservedStock(detail),
      requestedQuantity: entries.find(({ product }) => product.code === detail.itemName)?.quantity,
    }));
  },
  after: (availabilities, dispatch) => cartActionCreators.setMultiAvailability(dispatch, availabilities),
});

/**
 * Fetches the stock of the warehouse and of the shopper's store for the products in the bag. If the request fails, the
 * shopper can continue anyway.
 */
export async function multiAvailabilityCheckActionCreator(
  dispatch: Dispatch,
  stockCheck: StockCheck,
): Promise<Availability[]> {
  if (getState().baseStore.data.availabilityCallLookup !== false) {
    const availabilities = await checkStock(dispatch, stockCheck).catch(() => undefined);
    if (availabilities) return availabilities;
  }
  const skipped = [{ skipRequest: true }];
  cartActionCreators.setMultiAvailability(dispatch, skipped);
  request.done(dispatch);
  return skipped;
}
