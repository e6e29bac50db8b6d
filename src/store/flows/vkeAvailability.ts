import type { Availability } from '@/commerce/availability';
import { getEntryKey } from '@/commerce/entries';
import { vkeDataSource } from '@/data';
import type { CartEntry } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { getReservedQuantity } from './availability';
import { changeCartItemQtyChainActionCreator, queueBagChange } from './cart';
import { createReservationFlow, restoreReservation } from './reservation';

type StockCheck = { entries: CartEntry[]; allocatedOrderNumber?: string };

const request = cartActionCreators.availabilityCheck;

/** Lowers the quantity of an entry to the available stock. Resolves to the quantity that the shopper wanted. */
const lowerQuantity = (dispatch: Dispatch, checkedEntry: CartEntry, stock: number) =>
  queueBagChange(async () => {
    // The shopper may have changed the bag during the stock check.
    const currentEntry = getState().cart.data.entries?.find(
      (entry) => getEntryKey(entry) === getEntryKey(checkedEntry),
    );
    const { quantity = 0 } = currentEntry ?? checkedEntry;
    if (currentEntry && stock > 0 && stock < quantity)
      await changeCartItemQtyChainActionCreator(dispatch, { cartIndex: currentEntry.entryNumber, newQty: stock });
    return quantity;
  });

const checkStock = flow({
  request,
  call: ({ entries }: StockCheck) =>
    vkeDataSource.cart.availabilityCheck({
      skus: entries.map(({ product }) => product.code ?? ''),
      baseStore: getState().baseStore.data,
    }),
  result: async ({ availabilityDetails }, dispatch, [{ entries, allocatedOrderNumber }]): Promise<Availability[]> => {
    await restoreReservation(dispatch);
    // If there is only one line, the service sends an object instead of a list.
    const lines = [availabilityDetails?.availabilityDetail ?? []].flat();
    const results: Availability[] = [];
    for (const entry of entries) {
      const { code: sku = '' } = entry.product;
      const { atcQuantity = 0, dcGroupQuantity = 0 } = lines.find(({ itemName }) => itemName === sku) ?? {};
      const inStockPlusAllocatedQuantity = atcQuantity + getReservedQuantity(allocatedOrderNumber, sku);
      const requestedQuantity = await lowerQuantity(dispatch, entry, inStockPlusAllocatedQuantity);
      results.push({ sku, requestedQuantity, inStockPlusAllocatedQuantity, dcGroupQuantity, atcQuantity });
    }
    return results;
  },
  after: (availabilities, dispatch) => cartActionCreators.setAvailabilities(dispatch, availabilities),
});

const skippedCheck: Availability[] = [
  {
    skipRequest: true,
    sku: '',
    requestedQuantity: 0,
    inStockPlusAllocatedQuantity: 0,
    dcGroupQuantity: 0,
    atcQuantity: 0,
  },
];

/** Lowers quantities to the available stock. If the check fails, the shopper can continue anyway. */
export async function availabilityCheckActionCreator(
  dispatch: Dispatch,
  stockCheck: StockCheck,
): Promise<Availability[]> {
  if (getState().baseStore.data.availabilityCallLookup !== false) {
    const availabilities = await checkStock(dispatch, stockCheck).catch(() => undefined);
    if (availabilities) return availabilities;
  }
  request.done(dispatch);
  cartActionCreators.setAvailabilities(dispatch, skippedCheck);
  return skippedCheck;
}

export const reserveItemsVKEChainActionCreator = createReservationFlow({
  getReadingOptions: (entries) => ({
    isRequested: ({ itemId }) => entries.some(({ product }) => product.code === itemId),
  }),
  isEnough: ({ requestDetails }) => requestDetails.isAllAllocated,
});
