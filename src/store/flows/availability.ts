import { type Availability, shippedFromStore } from '@/commerce/availability';
import { isBopisCartItem } from '@/commerce/entries';
import { hasRunOut } from '@/commerce/reservations';
import { vellsDataSource } from '@/data';
import type { AvailabilityDetail, CartEntry } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';

type Check = { entries: CartEntry[]; storeId?: string };

const request = cartActionCreators.availabilityCheck;

/** Nobody else can buy what is still set aside for this order, and the shop counts it as gone. */
export function heldFor(orderNumber: string | undefined, code: string) {
  const { reservationDetails: held } = getState().cart;
  if (held?.allocatedOrderNumber !== orderNumber || hasRunOut(held)) return 0;
  return held?.requestDetails?.items.find(({ sku }) => sku === code)?.allocatedQuantity ?? 0;
}

/** It is held where the bag gets it from: in the store, or in the warehouse. */
function withHeld(detail: AvailabilityDetail, entries: CartEntry[]): Availability {
  const { atcQuantity = 0, dcGroupQuantity = 0, itemName, viewName } = detail;
  const code = String(itemName);
  const wanted = entries.filter(({ product }) => product.code === code);
  const isHere = wanted.some((entry) => isBopisCartItem(entry) === (viewName === 'BOPIS-GLOBAL-STORE'));
  const held = isHere ? heldFor(getState().cart.data.allocatedOrderNumber, code) : 0;
  // What a store is going to send needs an address that exists.
  const inWarehouse = shippedFromStore([], getState().cart.reservationDetails) ? 0 : held;
  const stock = held > 0 && { atcQuantity: atcQuantity + held, dcGroupQuantity: dcGroupQuantity + inWarehouse };
  return { ...detail, ...stock, requestedQuantity: wanted[0]?.quantity };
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
  result: ({ availability }, _dispatch, [{ entries }]): Availability[] =>
    (availability.availabilityDetails.availabilityDetail ?? []).map((detail) => withHeld(detail, entries)),
  after: (availabilities, dispatch) => cartActionCreators.setMultiAvailability(dispatch, availabilities),
});

/** What the warehouse and the store have of the bag. When nobody can tell, the shopper may go on all the same. */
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
