import { type Texts, trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import { formatOrderHistoryDates } from '../model/dates';
import { groupsIn, linesIn } from '../model/history';
import { toIndianLine } from '../model/indianLine';
import type { IndianRow, Line, Stage } from '../model/records';
import type { ConditionalList } from '../parts/conditionalList';
import { showLine } from './lines';
import { buyAgain } from './onlineLines';
import type { Section } from './page';
import { numbered } from './returnSection';

const ids = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

/** The lines of an order in India by where they are. */
export function indianSections(tr: Texts, { orderDetails = {}, orderHistory }: IndianRow, track: () => void) {
  const { SearchCriteria1: parcel, currencyIso } = orderDetails;
  const on = (text: typeof Order.SHIPPED_ON, date: string | undefined) => ({
    text: tr.string(text, { date: formatOrderHistoryDates(date, 'D MMMM YYYY', tr) }),
  });
  const buttons = [
    Boolean(parcel) && { label: tr.string(Order.TRACK_SHIPMENT), onPress: track, id: ids.TrackShipmentBtn },
  ];
  const show = (key: string, lines: Line[], isAgain: boolean, isPending = false) =>
    lines.map((line, at) => {
      const shown = showLine(tr, toIndianLine(line), {
        key: `${key}-orderIndex${at}`,
        currency: currencyIso,
        links: [
          isAgain && {
            label: tr.string(Order.BUY_AGAIN),
            onPress: () => buyAgain(orderHistory.code, line),
            id: format(ids.BuyAgain, { index: at }),
          },
        ],
      });
      if (!isPending || !line.status) return shown;
      return { ...shown, note: { text: `${tr.withColon(tr.string(Order.RETURN_STATUS))} ${line.status}` } };
    });
  /** Some returns come without anything in them. */
  const filled = (stage: Stage) =>
    groupsIn(orderDetails, stage).flatMap(({ orderLineDetails: lines = [], ...group }) =>
      lines.length > 0 ? [{ ...group, lines }] : [],
    );
  const waiting = linesIn(orderDetails, 'processingGroup');
  const cancelled = linesIn(orderDetails, 'cancelledGroup');
  const sections: ConditionalList<Section> = [
    waiting.length > 0 && {
      key: 'processing',
      headings: [{ text: tr.string(Order.PROCESSING), id: ids.Processing }],
      buttons,
      lines: show('processingGroupIndex', waiting, false),
    },
    ...filled('shippingGroup').map(({ groupDate, lines }, at, { length }) => ({
      key: `shippingGroupIndex-${at}`,
      headings: [numbered(tr, Order.SHIPMENT_NUMBER, at, length), on(Order.SHIPPED_ON, groupDate)],
      buttons,
      lines: show(`shippingGroupIndex-${at}`, lines, true),
    })),
    ...filled('returnGroup').map(({ lines, pendingReturn }, at, { length }) => ({
      key: `returnGroupIndex-${at}`,
      headings: [
        numbered(tr, Order.RETURN_NUMBER, at, length),
        { text: tr.string(pendingReturn ? Order.RETURN_IN_PROGRESS : Order.RETURNED) },
      ],
      question: pendingReturn && {
        text: tr.string(Order.REFUND_TITLE),
        title: tr.string(Order.REFUND_PROCESS_TITLE).toUpperCase(),
        answer: tr.string(Order.REFUND_PROCESS_MESSAGE),
      },
      lines: show(`returnGroupIndex-${at}`, lines, true, pendingReturn),
    })),
    cancelled.length > 0 && {
      key: 'cancelled',
      headings: [{ text: tr.string(Order.CANCELLED), id: ids.Cancled }],
      lines: show('cancelledGroupIndex', cancelled, true),
    },
    ...filled('pickedupGroup').map(({ groupDate, lines }, at) => ({
      key: `pickupGroupIndex-${at}`,
      headings: [on(Order.PICKED_UP_ON, groupDate)],
      buttons,
      lines: show(`pickupGroupIndex-${at}`, lines, false),
    })),
  ];
  return sections;
}
