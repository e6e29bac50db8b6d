import groupBy from 'lodash/groupBy';
import { formatCurrencyValue } from '@/core/money';
import { navShowModal } from '@/core/navigation';
import { type Texts, trKeys } from '@/i18n';
import type { Country } from '@/records/address';
import type { RefundToolTip } from '@/records/content';
import { automation, format } from '@/ui/automation';
import { trackWriteReviewsPressed } from '@/ui/reviews';
import {
  returnOverviewExpanded,
  StartExchangeReturnOptions,
  trackBuyAgainNavigation,
  trackTooltipClick,
} from '../analytics';
import { formatOrderHistoryDates } from '../model/dates';
import { groupsIn, linesIn } from '../model/history';
import { amountIn } from '../model/money';
import type { Line, LineGroup, OrderRow } from '../model/records';
import { isAhead, isGiftCard, pickedUpOn, shippedOn, shipsBy } from '../model/texts';
import { goToExchangeAndReturns, goToProduct, goToTrackOrder, goToTrackReturn, goToVKETrackReturn } from '../open';
import type { Sometimes } from '../parts/shown';
import { showLine } from './lines';
import type { LineIds, Question, Section } from './page';

const ids = automation.id.OrderHistoryDetailsOnline;
const { Order, ReturnConfirmation } = trKeys;

/** What the page of an order needs to know of its surroundings. */
export type Surroundings = {
  tr: Texts;
  componentId: string;
  email?: string;
  country?: Partial<Country>;
  tooltips?: Partial<RefundToolTip>;
  tracksReturns: boolean;
  /** The app leads to returns itself, and follows them parcel by parcel. */
  startsReturns: boolean;
};

const lineIds = (index: number): LineIds => ({
  panel: format(ids.ItemContainer, { index }),
  picture: format(ids.ProductImageClick, { index }),
  name: format(ids.ItemName, { index }),
  price: format(ids.ItemPriceTotal, { index }),
  color: format(ids.ItemColor, { index }),
  size: format(ids.ItemSize, { index }),
  quantity: format(ids.ItemQty, { index }),
  note: format(ids.NotEligibleForReturn, { index }),
});

export function buyAgain(order: string | number | undefined, line: Line) {
  trackBuyAgainNavigation(order, line);
  return goToProduct(line);
}

function review(line: Line) {
  if (line.skuCode) trackWriteReviewsPressed(line.skuCode);
  return navShowModal({ name: 'WriteReviewScreen', passProps: { entry: line } }).catch(() => {});
}

/** Of several parcels or returns the newest stands first, and has the highest number. */
export const numbered = (tr: Texts, text: typeof Order.SHIPMENT_NUMBER, at: number, total: number) =>
  total > 1 && { text: tr.string(text, { current: total - at, total }) };

const answers = {
  'Store Return': 'in_store_return_message',
  'Happy Return': 'zipper_happy_returns_message',
  'Online Return': 'narvar_return_message',
  Exchange: 'narvar_exchange_message',
} as const;

const isPending = ({ pendingReturn, orderLineDetails }: LineGroup) =>
  pendingReturn || orderLineDetails?.[0]?.orderLineStatus === 'Received';

/** When the money or the other size comes. */
function questionOf({ tr, tooltips, tracksReturns }: Surroundings, { orderReturnType }: LineGroup, code?: string) {
  const answer = orderReturnType && tooltips?.[answers[orderReturnType]]?.copy;
  if (!tracksReturns || !answer) return false;
  const isExchange = orderReturnType === 'Exchange';
  const question: Question = {
    text: tr.string(isExchange ? Order.EXCHANGE_EXPECTATION : Order.REFUND_EXPECTATION),
    title: tr.string(isExchange ? Order.EXCHANGE_PROCESS : Order.REFUND_PROCESS),
    answer,
    onOpen: () => trackTooltipClick(isExchange, code),
  };
  return question;
}

/** The lines of an order by where they are, from what waits for the shopper to what has gone. */
export function onlineSections({ orderHistory, orderDetails: details = {} }: OrderRow, around: Surroundings) {
  const { tr, componentId, email, startsReturns, tracksReturns } = around;

  type Offers = { again?: boolean; giveBack?: boolean; review?: boolean };
  const show = (key: string, lines: Line[] | undefined, offers: Offers = {}) =>
    (lines ?? []).map((line, at) =>
      showLine(tr, line, {
        key: `${key}-orderIndex${at}`,
        currency: details.currencyIso,
        ids: lineIds(at),
        links: [
          offers.again && {
            label: tr.string(Order.BUY_AGAIN),
            onPress: () => buyAgain(orderHistory.orderId, line),
            id: format(ids.BuyAgain, { index: at }),
          },
          offers.giveBack &&
            startsReturns &&
            Boolean(details.returnLink) &&
            !isGiftCard(line) && {
              label: tr.string(Order.START_RETURN_OR_EXCHANGE),
              onPress: () => goToExchangeAndReturns(componentId, details, email, StartExchangeReturnOptions.Item),
              id: format(ids.StartReturnOrExchangeItem, { index: at }),
            },
          offers.review &&
            !isGiftCard(line) && {
              label: tr.string(Order.WRITE_A_REVIEW),
              onPress: () => review(line),
              id: ids.WriteAReview,
            },
        ],
      }),
    );

  const inStage = (
    stage: Parameters<typeof groupsIn>[1],
    draw: (group: LineGroup, at: number, total: number) => Section,
  ) =>
    groupsIn(details, stage).map((group, at, { length }) =>
      group.orderLineDetails?.length ? draw(group, at, length) : undefined,
    );

  const waiting = linesIn(details, 'processingGroup');
  const ahead = Object.entries(groupBy(waiting.filter(isAhead), ({ estimatedShipDate = '' }) => estimatedShipDate));
  const processing = waiting.filter((line) => !isAhead(line));

  function returnHeading(group: LineGroup) {
    const date = formatOrderHistoryDates(group.groupDate, 'MMMM DD', tr);
    if (group.orderReturnType === 'Exchange')
      return tr.string(tracksReturns ? Order.EXCHANGED_ON : Order.RETURNED_ON, { date });
    return isPending(group)
      ? tr.string(Order.RETURN_IN_PROGRESS).toUpperCase()
      : tr.string(Order.RETURNED_ON, { date });
  }

  const sections: Sometimes<Section> = [
    ...inStage('readyForPickupGroup', (group, at) => ({
      key: `readyForPickupGroupIndex-${at}`,
      headings: [{ text: tr.string(Order.READY_FOR_PICK_UP), id: ids.ReadyForPickup }],
      lines: show(`readyForPickupGroupIndex-${at}`, group.orderLineDetails, { again: true }),
    })),
    ...ahead.map(([date, lines], at) => ({
      key: `ahead-${date}`,
      headings: [{ text: shipsBy(tr, { estimatedShipDate: date }), id: ids.ShipsByDate }],
      lines: show(`processingGroupIndex-${at}`, lines),
    })),
    processing.length > 0 && {
      key: 'processing',
      headings: [{ text: tr.string(Order.PROCESSING), id: ids.Processing }],
      lines: show('processingGroupIndex', processing),
    },
    ...inStage('shippingGroup', (group, at, total) => ({
      key: `shippingGroupIndex-${at}`,
      headings: [
        numbered(tr, Order.SHIPMENT_NUMBER, at, total),
        { text: shippedOn(tr, group), id: format(ids.TrackingStatus, { index: at }) },
      ],
      buttons: [
        Boolean(group.trackingUrl) && {
          label: tr.string(Order.TRACK_SHIPMENT),
          onPress: () => goToTrackOrder(group.trackingUrl),
          id: format(ids.TrackShipment, { index: at }),
        },
      ],
      lines: show(`shippingGroupIndex-${at}`, group.orderLineDetails, { again: true, giveBack: true, review: true }),
    })),
    ...inStage('pickedupGroup', (group, at) => ({
      key: `pickupGroupIndex-${at}`,
      headings: [{ text: pickedUpOn(tr, group) }],
      lines: show(`pickupGroupIndex-${at}`, group.orderLineDetails, { again: true, giveBack: true, review: true }),
    })),
    ...inStage('returnGroup', (group, at, total) => {
      const { orderLineDetails: [first] = [], orderReturnType, refundTotal, trackingUrl } = group;
      const isByPost = orderReturnType !== 'Happy Return' && orderReturnType !== 'Store Return';
      const status = tracksReturns && startsReturns && isByPost && first?.orderLineStatus;
      return {
        key: `returnGroupIndex-${at}`,
        headings: [
          numbered(tr, Order.RETURN_NUMBER, at, total),
          { text: returnHeading(group), id: format(ids.OrderStatus, { index: at }) },
          isPending(group) &&
            amountIn(refundTotal) > 0 && {
              text: tr.string(ReturnConfirmation.REFUND_AMOUNT, {
                amount: formatCurrencyValue(amountIn(refundTotal), details.currencyIso),
              }),
            },
        ],
        buttons: [
          (Boolean(trackingUrl) || !startsReturns) && {
            label: tr.string(Order.TRACK_RETURN),
            onPress: () =>
              startsReturns ? goToTrackReturn(details, trackingUrl) : goToVKETrackReturn(details, around.country),
            id: format(ids.TrackReturn, { index: at }),
          },
        ],
        progress: Boolean(status) && {
          status: String(status),
          onOpen: () => returnOverviewExpanded(details.code),
        },
        question: questionOf(around, group, details.code),
        lines: show(`returnGroupIndex-${at}`, group.orderLineDetails, { again: true, review: true }),
      };
    }),
    ...inStage('cancelledGroup', (group, at) => ({
      key: `cancelledGroupIndex-${at}`,
      headings: [{ text: tr.string(Order.CANCELLED), id: ids.Cancled }],
      lines: show(`cancelledGroupIndex-${at}`, group.orderLineDetails, { again: true }),
    })),
  ];
  return sections;
}
