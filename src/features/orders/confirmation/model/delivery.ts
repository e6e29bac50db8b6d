import { getFormattedDeliveryDate } from '@/commerce/deliveryDates';
import type { Texts } from '@/i18n';
import { dates } from '@/platform/text';
import type { Confirmation } from '@/store/confirmation';

const pattern = 'DD/MM/YYYY';

/** The order management names the day as it is where the parcel arrives: its zone must not move it. */
const dayOf = (text = '') => dates.parse(text.slice(0, 'MM/DD/YY HH:mm'.length), 'MM/DD/YY HH:mm');

/** When the parcel comes: what was promised for the chosen carrier, else for the order, else for the way of delivery. */
export function deliveryDay({ order, deliveryModes, reservationDetails }: Confirmation, texts: Texts) {
  const { deliveryAddress, deliveryMode, estimatedDeliveryDate = '' } = order;
  const mode = deliveryModes.find(({ code }) => code === deliveryMode?.code);
  const [item] = reservationDetails?.reservationItems ?? [];
  const isItsCarrier = Boolean(item?.shipVia) && item?.shipVia === mode?.omsShipCode;
  const promised = isItsCarrier ? dayOf(item?.allocationDetails[0]?.committedDeliveryDate) : null;
  const day = promised ?? dayOf(estimatedDeliveryDate);
  if (day) return dates.format(day, pattern, texts.currentLocale());
  return getFormattedDeliveryDate(texts, pattern, mode, deliveryAddress?.cnC) || estimatedDeliveryDate;
}
