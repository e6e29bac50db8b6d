import { type Texts, trKeys } from '@/i18n';
import type { DeliveryMode } from '@/records/cart';
import type { DeliveryRules } from '../editions/delivery';
import type { Checkout } from './checkout';

const texts = trKeys.Checkout;

/**
 * Returns the selected delivery mode. Its record in the list of delivery modes has dates that the bag may lack. But
 * this list is older, so the price comes from the bag.
 */
export function getSelectedDeliveryMode({ cart, deliveryModes }: Checkout): DeliveryMode | undefined {
  const { deliveryMode } = cart;
  if (!deliveryMode) return undefined;
  const listed = deliveryModes.find(({ code }) => code === deliveryMode.code);
  const deliveryCost = cart.deliveryCost ?? deliveryMode.deliveryCost ?? listed?.deliveryCost;
  return { ...deliveryMode, ...listed, deliveryCost };
}

export function formatDeliveryPrice(tr: Texts, { deliveryCost }: DeliveryMode) {
  return deliveryCost?.value === 0 ? tr.string(texts.FREE) : (deliveryCost?.formattedValue ?? '');
}

/** The estimated delivery date. Pre-orders and back orders only have a number of days. */
export function formatDeliveryEstimate(
  tr: Texts,
  { formatDate, hasPreOrBackOrders }: DeliveryRules,
  mode: DeliveryMode,
  checkout: Checkout,
) {
  if (hasPreOrBackOrders?.(checkout))
    return mode.description && tr.string(texts.EST_DATE_PRE_BACK_ORDER, { days: mode.description.toLowerCase() });
  if (!formatDate) return undefined;
  // A non-breaking space keeps the day and the month on one line.
  const date = formatDate(tr, mode, checkout).replace(/ (?=\S+$)/, '\u00a0');
  return date && tr.string(texts.EST_DATE) + date;
}
