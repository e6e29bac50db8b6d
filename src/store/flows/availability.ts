import type { Availability } from '@/commerce/availability';
import { vellsDataSource } from '@/data';
import type { CartEntry } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';

type Check = { entries: CartEntry[]; storeId?: string };

const request = cartActionCreators.availabilityCheck;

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
    (availability.availabilityDetails.availabilityDetail ?? []).map((detail) => ({
      ...detail,
      requestedQuantity: entries.find(({ product }) => product.code === String(detail.itemName))?.quantity,
    })),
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
