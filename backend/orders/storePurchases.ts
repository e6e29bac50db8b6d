import type { OrderListEntry, StorePurchase, StorePurchaseLine } from '../../src/records/order.ts';
import { priceOf } from '../catalogue/catalogue.ts';
import { imagesOf } from '../catalogue/images.ts';
import type { Garment } from '../catalogue/productLines.ts';
import { productPath } from '../catalogue/records.ts';
import { findExampleItem, type Item } from '../catalogue/styles.ts';
import { day } from '../clock.ts';
import type { Shop } from '../http/call.ts';
import { signIns } from '../members/seeds.ts';
import { stores } from '../stores/stores.ts';
import { toIsoWithOffset } from './details.ts';

/**
 * The store purchases of the test member `signIns.regular`. `store` is a position in `stores`, and `returned` is what
 * the member returned a week later.
 */
const purchaseSeeds: { id: string; daysAgo: number; store: number; bought: Garment[]; returned?: Garment }[] = [
  { id: 'POS-0412-000731', daysAgo: 12, store: 0, bought: ['tee', 'belt'], returned: 'belt' },
  { id: 'POS-0385-000112', daysAgo: 70, store: 1, bought: ['trousers'] },
];

function purchaseLineRecord(item: Item, { origin }: Shop): StorePurchaseLine {
  return {
    pc9: item.code,
    name: item.style.name,
    image_url: imagesOf(origin, item, 'Grid_Mobile')[0]?.url ?? '',
    product_url: productPath(item),
    color: item.colour.name,
    size: item.variants[0]?.size.label ?? '',
    quantity: '1',
    regular_sales_unit_price: (priceOf(item, 'US').now / 100).toFixed(2),
  };
}

const taxRate = 0.0875;

/** The oldest comes first, because the app reverses the list. */
export function storePurchasesOf(email: string, shop: Shop): StorePurchase[] {
  if (email.toLowerCase() !== signIns.regular.uid) return [];
  return purchaseSeeds.toReversed().flatMap(({ id, daysAgo, store, bought, returned }) => {
    const place = stores[store];
    const items = bought.flatMap((garment) => findExampleItem(garment) ?? []);
    const returnedItem = returned && findExampleItem(returned);
    // Tills write their local time, so the time zone is cut off.
    const return_date = toIsoWithOffset(shop.clock.opened - (daysAgo - 7) * day).slice(0, 19);
    if (!place) return [];
    const goods = items.reduce((total, item) => total + priceOf(item, 'US').now, 0);
    const tax = Math.round(goods * taxRate);
    return {
      unique_transaction_id: id,
      order_date: toIsoWithOffset(shop.clock.opened - daysAgo * day),
      order_total_amount: ((goods + tax) / 100).toFixed(2),
      tax_amount: (tax / 100).toFixed(2),
      discount_amount: '0.00',
      sales_line_items: items.map((item) => purchaseLineRecord(item, shop)),
      return_line_items: returnedItem ? [{ ...purchaseLineRecord(returnedItem, shop), return_date }] : [],
      billing_info: [{ payment_card_type: 'VISA', payment_card_last_4_digit: '1111' }],
      store_info: {
        code: place.storeId,
        name: place.displayName,
        addr_line_1: place.address.line1,
        city: place.address.town,
        state: place.address.region.isocodeShort,
        zip: place.address.postalCode,
      },
    };
  });
}

/** Converts a store purchase to an entry of the account's order list. */
export const storePurchaseToListEntry = (purchase: StorePurchase): OrderListEntry => ({
  orderId: purchase.unique_transaction_id,
  guid: purchase.unique_transaction_id,
  status: 'COMPLETED',
  channel: 'Store',
  purchaseDate: purchase.order_date,
  currencyIso: 'USD',
  Total: Number(purchase.order_total_amount),
  totalNoOfItems: purchase.sales_line_items.length,
  subTotal: Math.round((Number(purchase.order_total_amount) - Number(purchase.tax_amount)) * 100) / 100,
  totalDiscount: Number(purchase.discount_amount),
  store: { code: purchase.store_info.code, name: purchase.store_info.name },
  entries: [...purchase.sales_line_items, ...purchase.return_line_items].map((line) => ({
    status: line.return_date ? 'RETOUR' : 'SOLD',
    imageURL: line.image_url,
    productName: line.name,
    productCode: line.pc9,
    skuCode: line.pc9,
    color: line.color,
    size: line.size,
    orderedQuantity: Number(line.quantity),
    lineTotal: Number(line.regular_sales_unit_price),
  })),
});
