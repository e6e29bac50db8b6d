import { getFormattedDeliveryDate, parseCommittedDate } from '@/commerce/deliveryDates';
import type { Texts } from '@/i18n';
import { dates } from '@/platform/text';
import { type Confirmation, findDeliveryMode } from '@/store/confirmation';

const dayPattern = 'DD/MM/YYYY';

/**
 * Returns the delivery date: the date that the chosen carrier has promised, else the estimated date of the order, else
 * the date that follows from the delivery mode.
 */
export function formatDeliveryDay(confirmation: Confirmation, texts: Texts) {
  const { order, reservationDetails } = confirmation;
  const { deliveryAddress, estimatedDeliveryDate = '' } = order;
  const mode = findDeliveryMode(confirmation, order);
  const [item] = reservationDetails?.reservationItems ?? [];
  const isItsCarrier = Boolean(item?.shipVia) && item?.shipVia === mode?.omsShipCode;
  const promised = isItsCarrier ? parseCommittedDate(item?.allocationDetails[0]?.committedDeliveryDate) : null;
  const day = promised ?? parseCommittedDate(estimatedDeliveryDate);
  if (day) return dates.format(day, dayPattern, texts.currentLocale());
  return getFormattedDeliveryDate(texts, dayPattern, mode, deliveryAddress?.cnC) || estimatedDeliveryDate;
}
