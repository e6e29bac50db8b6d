import { type Texts, trKeys } from '@/i18n';
import type { DeliveryMode } from '@/records/cart';
import type { DeliveryRules } from '../editions/delivery';
import type { Checkout } from './checkout';

const texts = trKeys.Checkout;

/** As the list knows it, as the bag's own record may lack the dates, but at the price of the bag: the list is older. */
export function chosenMode({ cart, deliveryModes }: Checkout): DeliveryMode | undefined {
  const { deliveryMode } = cart;
  if (!deliveryMode) return undefined;
  const listed = deliveryModes.find(({ code }) => code === deliveryMode.code);
  const deliveryCost = cart.deliveryCost ?? deliveryMode.deliveryCost ?? listed?.deliveryCost;
  return { ...deliveryMode, ...listed, deliveryCost };
}

export function priceOf(tr: Texts, { deliveryCost }: DeliveryMode) {
  return deliveryCost?.value === 0 ? tr.string(texts.FREE) : (deliveryCost?.formattedValue ?? '');
}

/** When it comes. What is ordered ahead has no day yet. */
export function arrivalOf(tr: Texts, { dateOf, isOrderedAhead }: DeliveryRules, mode: DeliveryMode, bag: Checkout) {
  if (isOrderedAhead?.(bag))
    return mode.description && tr.string(texts.EST_DATE_PRE_BACK_ORDER, { days: mode.description.toLowerCase() });
  if (!dateOf) return undefined;
  // A day stays with its month where the line ends.
  const date = dateOf(tr, mode, bag).replace(/ (?=\S+$)/, '\u00a0');
  return date && tr.string(texts.EST_DATE) + date;
}
