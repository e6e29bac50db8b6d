import sumBy from 'lodash/sumBy';
import type { Availability } from '@/commerce/availability';
import { hasRunOut, type ReservedItem } from '@/commerce/reservations';
import { vellsDataSource } from '@/data';
import type { AvailabilityDetail, CartEntry } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { recallReservation } from './reservation';

type Check = { entries: CartEntry[]; storeId?: string };

const request = cartActionCreators.availabilityCheck;

/** Stock that is still reserved for this order. The shop counts it as sold, but this shopper can have it. */
function heldFor(orderNumber: string | undefined, code: string) {
  const { reservationDetails: held } = getState().cart;
  if (held?.allocatedOrderNumber !== orderNumber || hasRunOut(held)) return [];
  return held?.reservationItems.filter(({ id }) => id === code) ?? [];
}

const unitsOf = (items: ReservedItem[]) =>
  sumBy(items, ({ totalAllocatedQuantity = 0 }) => Number(totalAllocatedQuantity));

export const unitsHeldFor = (orderNumber: string | undefined, code: string) => unitsOf(heldFor(orderNumber, code));

/** Adds the reserved stock to the place where it is: the pickup store, or the place that ships it. */
function withHeld(detail: AvailabilityDetail): Partial<AvailabilityDetail> {
  const { atcQuantity = 0, dcGroupQuantity = 0, itemName, viewName } = detail;
  const held = heldFor(getState().cart.data.allocatedOrderNumber, itemName).filter(
    ({ allocationDetails: [place] }) => (place?.allocationType === 'PICKUP') === (viewName === 'BOPIS-GLOBAL-STORE'),
  );
  if (held.length === 0) return detail;
  // Stock that a store ships does not count as warehouse stock, because a store ships only to a verified address.
  const inWarehouse = held.filter(({ allocationDetails: [place] }) => place?.facilityType !== 'CS');
  return {
    ...detail,
    atcQuantity: atcQuantity + unitsOf(held),
    dcGroupQuantity: dcGroupQuantity + unitsOf(inWarehouse),
  };
}

const check = flow({
  request,
  call: ({ entries, storeId = getState().shopTheStore?.data.preferredStore?.storeId }: Check) => {
    const places = storeId ? ['DC', storeId] : ['DC'];
    return vellsDataSource.cart.multiAvailabilityCheck({
      items: places.flatMap((facility) =>
        entries.map(({ product }) => ({ productCode: product.code ?? '', facility })),
      ),
    });
  },
  result: async ({ availability }, dispatch, [{ entries }]): Promise<Availability[]> => {
    await recallReservation(dispatch);
    return (availability.availabilityDetails.availabilityDetail ?? []).map((detail) => ({
      ...withHeld(detail),
      requestedQuantity: entries.find(({ product }) => product.code === detail.itemName)?.quantity,
    }));
  },
  after: (availabilities, dispatch) => cartActionCreators.setMultiAvailability(dispatch, availabilities),
});

/** Checks the stock for the bag in the warehouse and the store. If the check fails, the shopper can continue anyway. */
export async function multiAvailabilityCheckActionCreator(dispatch: Dispatch, asked: Check): Promise<Availability[]> {
  if (getState().baseStore.data.availabilityCallLookup !== false) {
    const found = await check(dispatch, asked).catch(() => undefined);
    if (found) return found;
  }
  const skipped = [{ skipRequest: true }];
  cartActionCreators.setMultiAvailability(dispatch, skipped);
  request.done(dispatch);
  return skipped;
}
