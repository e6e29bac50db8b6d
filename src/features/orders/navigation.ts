import { VellDTO } from '@/commerce/vellDto';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { navPush, navShowModal } from '@/core/navigation';
import { env, isMerak } from '@/env';
import { type TextKey, tr, trKeys } from '@/i18n';
import { isThisMachine } from '@/platform/device';
import type { Props } from '@/platform/navigation';
import type { Country } from '@/records/address';
import { getLocalizedLink, gotoWebView } from '@/ui/links';
import { isWebPage } from '@/ui/web';
import { type ReturnStartPlace, trackReturnClick, trackStartExchangeCTAClick } from './analytics';
import type { Details, IndianRow, Line } from './model/records';

const { Order } = trKeys;
const getClient = VellsClient.getInstance;

const openModal = (name: string, passProps?: Props) => navShowModal({ name, passProps }).catch(ignore);

/**
 * Back ends still send web addresses with "http:". This changes them to "https:", except for the local back end.
 * Returns undefined if the text is not a web address.
 */
export function toSecureUrl(address = ''): string | undefined {
  if (!isWebPage(address)) return undefined;
  return address.replace(/^https?:/i, isThisMachine(new URL(address).host) ? 'http:' : 'https:');
}

/** Shows the order number as a barcode, which the pickup store scans. */
export const showPickupCode = (orderNumber: string) => openModal('OrderHistoryBarcodeScreen', { orderNumber });

/** Opens the page of a product or gift card, where it can be bought again. */
export function goToProduct({ product, skuCode, styleName }: Line) {
  if (styleName === VellDTO.GiftCardType.PGC) return openModal('PhysicalGiftCardsScreen');
  if (styleName === VellDTO.GiftCardType.EGC) return openModal('EGiftCardScreen');
  const style = product?.code?.slice(0, 9) ?? '';
  const productId = isMerak ? style : skuCode || style;
  return openModal('ProductDisplayScreen', { productId, headerTitle: styleName || product?.name });
}

/**
 * Opens the tracking page of the parcel. For a parcel without such a page, this opens the page of the shop's web site
 * where shoppers can find their orders.
 */
export const goToTrackOrder = (trackingUrl?: string) =>
  gotoWebView(toSecureUrl(trackingUrl) ?? getLocalizedLink(Order.TRACK_ORDER_URL), tr.string(Order.TRACK_ORDER));

export function goToTrackReturn({ code }: Details, trackingUrl?: string) {
  if (code) trackReturnClick(code);
  goToTrackOrder(trackingUrl);
}

/** Opens the web site of the country's shop, where European returns are tracked. */
export function goToVKETrackReturn({ code }: Details, country?: Partial<Country>) {
  if (code) trackReturnClick(code);
  const values = { language: getClient().getLanguageCode(), country: country?.isocode?.toUpperCase() };
  gotoWebView(tr.string(Order.TRACK_ORDER_URL, values), tr.string(Order.TRACK_ORDER));
}

export const navigateToReturnPolicy = () =>
  gotoWebView(getClient().getReturnPolicyUrl(), tr.string(Order.RETURN_POLICY));

export type ReturnedOrder = { code?: string; returnLink?: string; email?: string };

/** Opens the screen with all ways to return or exchange products of the order. */
export function goToExchangeAndReturns(
  componentId: string,
  { code, returnLink }: Details,
  email: string | undefined,
  returnStart: ReturnStartPlace,
) {
  if (code) trackStartExchangeCTAClick(returnStart, code);
  const passProps: ReturnedOrder = { code, returnLink, email };
  return navPush(componentId, { name: 'ExchangeReturnsScreen', passProps }).catch(ignore);
}

/** Opens the page of the order on the web site of India's shop. Products can also be returned there. */
export function openOrderOnWebSite({ orderDetails, orderHistory }: IndianRow, email = '', title: TextKey) {
  const url = tr.string(Order.RETURN_ORDER_URL_MERAK, {
    // A test site can require a login, which stands before its domain.
    env: (env.app.storeFront.authentication ?? '') + env.app.vells.merakReturnsReturnDomain,
    orderID: encodeURIComponent(orderDetails?.code ?? orderHistory.code ?? ''),
    userEmail: encodeURIComponent(orderDetails?.CustomerEMailID ?? email),
  });
  gotoWebView(toSecureUrl(url), tr.string(title).toUpperCase());
}
