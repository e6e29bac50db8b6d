import { type Texts, trKeys } from '@/i18n';
import { format } from '@/ui/automation';
import { formatOrderHistoryDates } from '../model/dates';
import type { LineGroup } from '../model/records';
import type { TextWithId } from '../parts/conditionalList';
import type { Section } from './purchasePage';

const { Order } = trKeys;

type Numbered = typeof Order.SHIPMENT_NUMBER | typeof Order.RETURN_NUMBER;
type Dated = typeof Order.SHIPPED_ON | typeof Order.PICKED_UP_ON | typeof Order.RETURNED_ON;

/** The newest parcel or return comes first and has the highest number. A single one has no number. */
export const numberedHeading = (tr: Texts, text: Numbered, at: number, total: number, id: string): TextWithId | false =>
  total > 1 && { text: tr.string(text, { current: total - at, total }), id: format(id, { index: at }) };

/** The test id contains the date as it is shown. */
export function datedHeading(tr: Texts, text: Dated, day: string | undefined, pattern: string, id: string): TextWithId {
  const date = formatOrderHistoryDates(day, pattern, tr);
  return { text: tr.string(text, { date }), id: format(id, { index: date }) };
}

/** Draws only the groups that have lines. The numbering also counts those without lines. */
export const filledSections = (
  groups: LineGroup[],
  draw: (group: LineGroup, at: number, total: number) => Section,
): (Section | undefined)[] =>
  groups.map((group, at, { length }) => (group.orderLineDetails?.length ? draw(group, at, length) : undefined));
