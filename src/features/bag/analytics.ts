import { getCartType } from '@/commerce/entries';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { defaultToEmptyString } from '@/commerce/text';
import { getGlobalProperties } from '@/core/analytics';
import { sendEvent, sendNamedEvent, sendScreenView } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';
import { appState } from '@/platform/device';
import type { Cart, CartEntry, CartProduct } from '@/records/cart';
import { getState } from '@/store';

const deliveryFields = [
  ...['code', 'cutoffDeliveryTimeZone', 'description', 'eddCutoffTimeEnabled', 'estimatedDeliveryDate', 'name'],
  ...['omsShipCode', 'placeBeforeMessage'],
];
const priceFields = [
  ...['code', 'currencyIso', 'formattedValue', 'hardPrice', 'hardPriceFormattedValue', 'maxQuantity', 'minQuantity'],
  ...['priceType', 'regularPrice', 'regularPriceFormattedValue', 'softPrice', 'softPriceFormattedValue', 'value'],
];

/** Copies the fields of `record`, with the prefix before each name. */
const prefixFields = (prefix: string, fields: string[], record: object = {}): Properties =>
  Object.fromEntries(
    fields.map((field) => [prefix + field, defaultToEmptyString((record as Record<string, unknown>)[field])]),
  );

export type ReportedCart = Partial<
  Pick<Cart, 'deliveryMode' | 'deliveryCost' | 'subTotal' | 'totalDiscounts' | 'totalTax' | 'totalUnitCount' | 'code'>
> & { allocatedOrderNumber?: string; loyaltyCustomer?: unknown; s2dUserOrder?: unknown };

/** Existing analytics reports use these property names, so misspelt ones such as `cncNertworkCode` must stay. */
function getCartProperties({ deliveryMode, totalDiscounts, ...cart }: ReportedCart): Properties {
  const { hardPriceFormattedValue, ...discounted } = prefixFields('', priceFields, totalDiscounts);
  const { cncNetworkCode, eddCutoffTimeEnabled } = (deliveryMode ?? {}) as Record<string, unknown>;
  return {
    cartData_vellsId: getState().user.data.customerId,
    cartData_loyaltyInfoData: cart.loyaltyCustomer,
    cartData_s2dUserOrder: cart.s2dUserOrder,
    cartData_allocatedOrderNumber: cart.allocatedOrderNumber,
    cartData_code: defaultToEmptyString(cart.code),
    cartData_deliveryMode_cncNertworkCode: defaultToEmptyString(cncNetworkCode),
    ...prefixFields('cartData_deliveryMode_', deliveryFields, deliveryMode),
    cartData_deliveryMode_supportsEdd: eddCutoffTimeEnabled || 'false',
    ...prefixFields('cartData_deliveryMode_deliveryCost_', priceFields, cart.deliveryCost),
    ...prefixFields('cartData_subTotal_', priceFields, cart.subTotal),
    ...prefixFields('cartData_totalDiscounts_', priceFields, totalDiscounts),
    ...prefixFields('cartData_subTotalWithDiscounts_', Object.keys(discounted), discounted),
    cartData_subTotalWithDiscounts_hardPriceFormattedValuev: hardPriceFormattedValue,
    ...prefixFields('cartData_totalTax_', priceFields, cart.totalTax),
    cartData_totalUnitCount: defaultToEmptyString(cart.totalUnitCount),
  };
}

type ReportedProduct = Partial<Pick<CartProduct, 'code' | 'baseProduct' | 'sku'>> & { price?: { value: number } };

function getCartItemProperties(product: ReportedProduct, quantity: number, isRemoved: boolean): Properties {
  const { code, baseProduct, sku, price } = product;
  const colour = (code && extractPC9FromPC13(code)) || '-';
  return {
    products: [product],
    // Rounds to cents, because decimal prices are not exact when multiplied.
    [isRemoved ? 'product_removed_value' : 'product_added_value']:
      price?.value === undefined ? undefined : Math.round(price.value * 100 * quantity) / 100,
    pdpGroupId: baseProduct?.slice(0, 5) || '-',
    product_id: colour,
    vka_productId: colour,
    quantity,
    sku: sku || '-',
  };
}

/** Removes the recipient and the message of gift cards, which are private. */
const withoutGiftCardDetails = (entries: CartEntry[]) =>
  entries.map(({ egiftCardExtraInfo, extraInfo, ...entry }) => entry);

const sendCartEvent = (event: string, properties: Properties) =>
  sendNamedEvent(event, { ...getGlobalProperties(), ...properties });

export function trackCartScreen(entries: CartEntry[], cart: ReportedCart): void {
  const properties = {
    ...getCartProperties(cart),
    ...getGlobalProperties(),
    products: withoutGiftCardDetails(entries),
  };
  sendScreenView('cart', properties);
}

export function trackCartView(entries: CartEntry[]): void {
  sendCartEvent('Cart Viewed', { products: withoutGiftCardDetails(entries) });
}

export function trackAddItemToCart({ products, ...others }: Properties): void {
  sendCartEvent('Product Added', { products: [products], ...others });
}

export function trackRemoveProductFromCart(removed: Properties): void {
  sendCartEvent('Product Removed', { ...removed, removed: true });
}

export function trackProductQuantityChangedFromCart(product: ReportedProduct, change: number): void {
  sendCartEvent('Product Quantity', getCartItemProperties(product, Math.abs(change), change < 0));
}

/** Sends an event that says whether the bag is shipped or picked up, and in which store. */
export function sendAnalyticsForCart(bopis_product: boolean, pick_up_store = '', entries: CartEntry[] = []): void {
  sendEvent('On load of Cart.', { bopis_order_type: getCartType(entries), pick_up_store, bopis_product });
}

export function sendAnalyticsChangeCart(switch_type: 'pickup instead' | 'ship instead'): void {
  sendEvent('BOPIS Switch Delivery', { switch_type });
}

export function cartAbandoned(): void {
  const isAway = appState.current() !== 'active';
  sendEvent('Cart Abandoned', isAway ? { outOfSession: 'true' } : {});
}
