import dayjs from 'dayjs';
import { clickAndCollect } from '@/core/featureFlags';
import { runtime } from '@/core/runtime';
import { type Texts, trKeys } from '@/i18n';
import { dates } from '@/platform/text';
import type { DeliveryMode } from '@/records/cart';
import type { Reservation } from './reservations';

const { Checkout } = trKeys;

const committedDateFormat = 'MM/DD/YY HH:mm';

/**
 * Parses a delivery date of the order management system. It is the local date at the delivery address, so the time zone
 * in the text is ignored: a conversion could change the day.
 */
export const parseCommittedDate = (text = '') =>
  dates.parse(text.slice(0, committedDateFormat.length), committedDateFormat);

/** Returns the allocations for shipping, sorted by delivery date: the latest first, and those without a date last. */
export function sortAndfilterReservationDetailsForDelievery(reservation?: Partial<Reservation>) {
  const time = (date?: string) => parseCommittedDate(date)?.valueOf() ?? 0;
  return (reservation?.reservationItems ?? [])
    .flatMap(({ allocationDetails }) => allocationDetails)
    .filter(({ allocationType }) => allocationType !== 'PICKUP')
    .sort((a, b) => time(b.committedDeliveryDate) - time(a.committedDeliveryDate));
}

type Mode = Partial<Pick<DeliveryMode, 'code' | 'estimatedDeliveryDate' | 'description'>>;

export function getFormattedDeliveryDate(texts: Texts, format: string, deliveryMode?: Mode, isClickAndCollect = false) {
  const day = dates.parse(deliveryMode?.estimatedDeliveryDate ?? '', 'YYYY-MM-DD');
  if (day) return dates.format(day, format, texts.currentLocale());
  return (isClickAndCollect && clickAndCollect() && deliveryMode?.description) || '';
}

/**
 * Returns the date that the reservation promises, or else the delivery mode's own date. The reservation's date is only
 * valid for the shop's default delivery mode.
 */
export function getEstimatedDeliveryDate(
  texts: Texts,
  format: string,
  deliveryMode?: Mode,
  reservation?: Partial<Reservation>,
  isClickAndCollect = false,
) {
  const defaultModeCode = runtime.getState().baseStore.data.defaultDeliveryMode?.code;
  const [lastShipment] = sortAndfilterReservationDetailsForDelievery(reservation);
  const day =
    deliveryMode?.code && deliveryMode.code === defaultModeCode
      ? parseCommittedDate(lastShipment?.committedDeliveryDate)
      : null;
  return day
    ? dates.format(day, format, texts.currentLocale())
    : getFormattedDeliveryDate(texts, format, deliveryMode, isClickAndCollect);
}

const minutesPerDay = 24 * 60;

/**
 * Returns a message with the time that is left to order for the estimated delivery date, or `usualMessage` if there is
 * no cutoff time.
 */
export function findTimeRemainingMessage(texts: Texts, usualMessage: string, hasCutoff?: boolean, cutoffTime?: string) {
  const parsedCutoff = hasCutoff && cutoffTime ? dates.parse(cutoffTime, 'YYYY-MM-DDTHH:mm:ssZ') : null;
  if (!parsedCutoff) return usualMessage;
  const now = dayjs();
  const cutoff = dates.isDst(now) ? parsedCutoff.add(1, 'hour') : parsedCutoff;
  const today = now.hour(cutoff.hour()).minute(cutoff.minute()).startOf('minute');
  const [sunday, friday, saturday] = [0, 5, 6];
  if (now.day() === sunday || now.day() === saturday || (now.day() === friday && now.isAfter(today)))
    return texts.string(Checkout.EST_META_TEXT_TODAY);

  const left = today.diff(now.startOf('minute'), 'minute');
  const minutes = left > 0 ? left : left + minutesPerDay;
  const [hourAmount, minuteAmount] = [Math.floor(minutes / 60), minutes % 60];
  return texts.string(Checkout.EST_META_TEXT, {
    hourAmount,
    hours: texts.string(hourAmount > 1 ? Checkout.HOURS : Checkout.HOUR),
    minuteAmount,
    minutes: texts.string(minuteAmount > 1 ? Checkout.MINUTES : Checkout.MINUTE),
  });
}

/** Returns a date such as "MARCH 5, 2027" in the phone's time zone, or `undefined` if the shop gives no date. */
export function formatShipDate(texts: Texts, text?: string): string | undefined {
  if (!text) return undefined;
  const day = dates.parse(text, text.includes('T') ? 'YYYY-MM-DDTHH:mm:ssZ' : 'YYYY-MM-DD');
  return day ? dates.format(day, 'MMMM D, YYYY', texts.currentLocale()).toUpperCase() : undefined;
}
