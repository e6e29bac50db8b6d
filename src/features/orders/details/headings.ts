import { type Texts, trKeys } from '@/i18n';
import { format } from '@/ui/automation';
import { formatOrderHistoryDates } from '../model/dates';
import type { LineGroup } from '../model/records';
import type { TextWithId } from '../parts/conditionalList';
import type { Section } from './purchasePage';

const { Order } = trKeys;

type NumberedTextKey = typeof Order.SHIPMENT_NUMBER | typeof Order.RETURN_NUMBER;
type DatedTextKey = typeof Order.SHIPPED_ON | typeof Order.PICKED_UP_ON | typeof Order.RETURNED_ON;

/**
 * Returns the heading with the number of a parcel or a return, such as "Shipment 2 of 3". The newest one comes first
 * and has the highest number. Returns false if there is only one.
 */
export const createNumberedHeading = (
  tr: Texts,
  text: NumberedTextKey,
  at: number,
  total: number,
  id: string,
): TextWithId | false =>
  total > 1 && { text: tr.string(text, { current: total - at, total }), id: format(id, { index: at }) };

/** Returns a heading with a date, such as "Shipped on 3 May". The test id of the heading contains the same date. */
export function createDatedHeading(
  tr: Texts,
  text: DatedTextKey,
  day: string | undefined,
  pattern: string,
  id: string,
): TextWithId {
  const date = formatOrderHistoryDates(day, pattern, tr);
  return { text: tr.string(text, { date }), id: format(id, { index: date }) };
}

/**
 * Creates a section for each group that has order lines. `at` and `total` also count the groups without order lines.
 */
export const createFilledSections = (
  groups: LineGroup[],
  createSection: (group: LineGroup, at: number, total: number) => Section,
): (Section | undefined)[] =>
  groups.map((group, at, { length }) =>
    group.orderLineDetails?.length ? createSection(group, at, length) : undefined,
  );
