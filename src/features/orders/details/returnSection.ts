import { trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import { returnOverviewExpanded, trackTooltipClick } from '../analytics';
import { formatOrderHistoryDates } from '../model/dates';
import type { Details, LineGroup } from '../model/records';
import { goToTrackReturn, goToVKETrackReturn } from '../navigation';
import { createNumberedHeading } from './headings';
import type { OrderPageContext, PrepareLines } from './onlineLines';
import type { Question, Section } from './purchasePage';

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

/** A return that the shop has received is still pending until the money is refunded. */
const isPending = ({ orderLineDetails, pendingReturn }: LineGroup): boolean =>
  Boolean(pendingReturn) || orderLineDetails?.[0]?.orderLineStatus === 'Received';

const answerFieldsByReturnType = {
  'Store Return': 'in_store_return_message',
  'Happy Return': 'zipper_happy_returns_message',
  'Online Return': 'narvar_return_message',
  Exchange: 'narvar_exchange_message',
} as const;

/**
 * Returns the question about when the refund or the replacement arrives, with its answer. Returns false if the shop has
 * no answer for this kind of return.
 */
function createRefundQuestion(
  { tr, tooltips }: OrderPageContext,
  { orderReturnType }: LineGroup,
  index: number,
  code?: string,
): Question | false {
  const answer = orderReturnType && tooltips?.[answerFieldsByReturnType[orderReturnType]]?.copy;
  if (!answer) return false;
  const isExchange = orderReturnType === 'Exchange';
  return {
    text: tr.string(isExchange ? Order.EXCHANGE_EXPECTATION : Order.REFUND_EXPECTATION),
    title: tr.string(isExchange ? Order.EXCHANGE_PROCESS : Order.REFUND_PROCESS),
    answer,
    onOpen: () => trackTooltipClick(isExchange, code),
    ids: {
      row: format(testIds.RefundTrack, { index }),
      text: testIds.RefundTitle,
      icon: format(testIds.ExchangeInfo, { index }),
      title: format(testIds.ExchangeOrRefundProcess, { index }),
      answer: testIds.RefundText,
    },
  };
}

function getReturnHeading({ tr, isReturnTrackingEnabled }: OrderPageContext, group: LineGroup) {
  const { groupDate, orderReturnType } = group;
  const date = formatOrderHistoryDates(groupDate, 'MMMM DD', tr);
  if (orderReturnType === 'Exchange' && isReturnTrackingEnabled) return tr.string(Order.EXCHANGED_ON, { date });
  if (orderReturnType === 'Exchange' || !isPending(group)) return tr.string(Order.RETURNED_ON, { date });
  return tr.string(Order.RETURN_IN_PROGRESS).toUpperCase();
}

/** Returns a function that prepares the section of one return or exchange: its status, tracking and refund question. */
export function createReturnSectionBuilder(details: Details, context: OrderPageContext, show: PrepareLines) {
  const { tr, country, hasReturnsInApp, isReturnTrackingEnabled } = context;
  return (group: LineGroup, at: number, total: number): Section => {
    const { orderLineDetails: lines = [], orderReturnType, trackingUrl } = group;
    const status = lines[0]?.orderLineStatus;
    const isByPost = orderReturnType !== 'Happy Return' && orderReturnType !== 'Store Return';
    const question = isReturnTrackingEnabled && createRefundQuestion(context, group, at, details.code);
    const track = () =>
      hasReturnsInApp ? goToTrackReturn(details, trackingUrl) : goToVKETrackReturn(details, country);
    return {
      key: `returnGroupIndex-${at}`,
      headings: [
        createNumberedHeading(tr, Order.RETURN_NUMBER, at, total, testIds.ReturnNumber),
        { text: getReturnHeading(context, group), id: format(testIds.OrderStatus, { index: at }) },
      ],
      buttons: [
        (Boolean(trackingUrl) || !hasReturnsInApp) && {
          label: tr.string(Order.TRACK_RETURN),
          onPress: track,
          id: format(testIds.TrackReturn, { index: at }),
        },
      ],
      progress: isReturnTrackingEnabled &&
        hasReturnsInApp &&
        isByPost &&
        status !== undefined && { status, onOpen: () => returnOverviewExpanded(details.code) },
      hasRuler: Boolean(question && trackingUrl),
      lines: show(`returnGroupIndex-${at}`, lines, { buyAgain: true, review: true }, at).map((line) => ({
        ...line,
        question,
      })),
    };
  };
}
