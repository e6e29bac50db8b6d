import isEmpty from 'lodash/isEmpty';
import { type Texts, trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import { getLineGroups, getLinesAtStage } from '../model/history';
import { normaliseIndianLine } from '../model/indianLine';
import type { IndianRow, Line } from '../model/records';
import type { ConditionalList } from '../parts/conditionalList';
import { createDatedHeading, createFilledSections, createNumberedHeading } from './headings';
import { toShownLine } from './lines';
import { createLineTestIds, openProductToBuyAgain } from './onlineLines';
import type { Section, ShownLine } from './purchasePage';

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

const dayPattern = 'D MMMM YYYY';

/** Returns the sections of an Indian order: its order lines, grouped by status. */
export function getIndianSections(tr: Texts, { orderDetails = {}, orderHistory }: IndianRow, track: () => void) {
  const { SearchCriteria1: parcel, currencyIso } = orderDetails;
  const buttons = [
    Boolean(parcel) && { label: tr.string(Order.TRACK_SHIPMENT), onPress: track, id: testIds.TrackShipmentBtn },
  ];
  const show = (line: Line, key: string, isAgain: boolean) => ({
    ...toShownLine(tr, normaliseIndianLine(line), {
      key,
      currency: currencyIso,
      ids: createLineTestIds(key),
      links: [
        isAgain && {
          label: tr.string(Order.BUY_AGAIN),
          onPress: () => openProductToBuyAgain(orderHistory.code, line),
          id: format(testIds.BuyAgain, { index: key }),
        },
      ],
    }),
    // Without a picture, a notice takes its place. A press on either opens the product.
    hasPicture: true,
  });
  const showGroup = (key: string, lines: Line[] = [], isAgain = true) =>
    lines.map((line, at) => show(line, `${key}-orderIndex${at}`, isAgain));
  /** Adds the status of the return and a question about the refund to an order line. */
  const asPending = (shownLine: ShownLine, { status = '' }: Line): ShownLine => ({
    ...shownLine,
    returnStatus: status
      ? [
          { text: tr.string(Order.RETURN_STATUS), id: format(testIds.ReturnStatus, { index: shownLine.key }) },
          { text: status, id: format(testIds.EntryStatus, { index: shownLine.key }) },
        ]
      : [],
    question: {
      text: tr.string(Order.REFUND_TITLE),
      title: tr.string(Order.REFUND_PROCESS_TITLE).toUpperCase(),
      answer: tr.string(Order.REFUND_PROCESS_MESSAGE),
      isCard: true,
      ids: { text: testIds.RefundTitle, answer: testIds.RefundText },
    },
  });
  const waiting = getLinesAtStage(orderDetails, 'processingGroup');
  const cancelled = getLineGroups(orderDetails, 'cancelledGroup').flatMap(({ orderLineDetails }, at) =>
    showGroup(`cancelledGroupIndex-${at}`, orderLineDetails),
  );
  // Removes empty records, which the shop's list of returns may contain.
  const returns = getLineGroups(orderDetails, 'returnGroup').filter((group) => !isEmpty(group));
  const sections: ConditionalList<Section> = [
    waiting.length > 0 && {
      key: 'processing',
      headings: [{ text: tr.string(Order.PROCESSING), id: testIds.Processing }],
      buttons,
      lines: waiting.map((line, at) => show(line, `processingGroupIndex-${at}-orderIndex${at}`, false)),
    },
    ...createFilledSections(
      getLineGroups(orderDetails, 'shippingGroup'),
      ({ groupDate, orderLineDetails }, at, total) => ({
        key: `shippingGroupIndex-${at}`,
        headings: [
          createNumberedHeading(tr, Order.SHIPMENT_NUMBER, at, total, testIds.ShipmentNumber),
          createDatedHeading(tr, Order.SHIPPED_ON, groupDate, dayPattern, testIds.ShippedOn),
        ],
        buttons,
        lines: showGroup(`shippingGroupIndex-${at}`, orderLineDetails),
      }),
    ),
    ...createFilledSections(returns, ({ orderLineDetails = [], pendingReturn }, at, total) => {
      const lines = showGroup(`returnGroupIndex-${at}`, orderLineDetails);
      return {
        key: `returnGroupIndex-${at}`,
        headings: [
          createNumberedHeading(tr, Order.RETURN_NUMBER, at, total, testIds.ReturnNumber),
          {
            text: tr.string(pendingReturn ? Order.RETURN_IN_PROGRESS : Order.RETURNED),
            id: format(testIds.OrderStatus, { index: at }),
          },
        ],
        lines: pendingReturn ? lines.map((line, i) => asPending(line, orderLineDetails[i] ?? {})) : lines,
      };
    }),
    cancelled.length > 0 && {
      key: 'cancelled',
      headings: [{ text: tr.string(Order.CANCELLED), id: testIds.Cancled }],
      lines: cancelled,
    },
    ...createFilledSections(getLineGroups(orderDetails, 'pickedupGroup'), ({ groupDate, orderLineDetails }, at) => ({
      key: `pickupGroupIndex-${at}`,
      headings: [createDatedHeading(tr, Order.PICKED_UP_ON, groupDate, dayPattern, testIds.PickupOn)],
      buttons,
      lines: showGroup(`pickupGroupIndex-${at}`, orderLineDetails, false),
    })),
  ];
  return sections;
}
