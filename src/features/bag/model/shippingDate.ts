import { isPreOrderItem } from '@/commerce/entries';
import { dates } from '@/platform/text';
import type { CartEntry } from '@/records/cart';

/** When something is sent that is ordered ahead, as the shop expects it. */
export function shippingDate(entry: CartEntry, locale: string): string {
  const { preOrderShipDate, stock } = entry.product;
  const day = dates.parse((isPreOrderItem(entry) ? preOrderShipDate : stock?.asnDate) ?? '', 'YYYY-MM-DDTHH:mm:ssZ');
  return day ? dates.format(day, 'MMMM D, YYYY', locale) : '';
}
