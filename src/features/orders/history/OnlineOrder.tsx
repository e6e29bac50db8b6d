import { isOrderHasOnlyGC } from '@/commerce/giftCards';
import { ignore } from '@/core/ignore';
import { formatCurrencyValue } from '@/core/money';
import { type Texts, trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { showOrderCancelPopup } from '@/ui/popups';
import { StartExchangeReturnOptions } from '../analytics';
import { formatOrderHistoryDates } from '../model/dates';
import { getLineGroups } from '../model/history';
import { parseAmount, showOrderCancel } from '../model/money';
import { type Details, type OrderRow, OrderStatus } from '../model/records';
import { formatItemCount, formatOrderNumber, isOrderHistoryForEGC } from '../model/texts';
import { goToExchangeAndReturns } from '../navigation';
import { joinTexts } from '../parts/conditionalList';
import { PurchaseCard } from '../parts/PurchaseCard';
import { useOrderRules } from '../useOrderRules';
import { getDestinationTexts } from './destination';
import { useOpenDetails } from './useOpenDetails';

const testIds = automation.id.PurchaseHistory;
const { Order } = trKeys;

export type OrderRowProps<Row = OrderRow> = { componentId: string; row: Row; index: number };

function getReturnStatusText(tr: Texts, details: Details) {
  const returns = getLineGroups(details, 'returnGroup');
  const hasOnlyExchanges = returns.length > 0 && returns.every(({ orderReturnType }) => orderReturnType === 'Exchange');
  if (!details.returnStatus || hasOnlyExchanges) return undefined;
  const isOver = details.returnStatus.toLowerCase() === 'return complete';
  return { text: tr.string(isOver ? Order.RETURN_COMPLETE : Order.RETURN_IN_PROGRESS), id: testIds.ReaturnStatus };
}

/** An online order in the purchase history of the Americas and Europe. */
export function OnlineOrder({ componentId, row, index }: OrderRowProps) {
  const tr = useTr();
  const email = useAppSelector(({ user }) => user.data.uid);
  const { canCancel, hasReturnsInApp, isReturnTrackingEnabled } = useOrderRules();
  const openDetails = useOpenDetails(componentId);
  const { orderHistory, orderDetails, orderLineItems: lines = [], status } = row;
  const details = orderDetails ?? {};
  const id = (template: string) => format(template, { index });
  const total = parseAmount(details.orderGrandTotalPriceValue);
  const isSent =
    getLineGroups(details, 'shippingGroup').length > 0 || getLineGroups(details, 'pickedupGroup').length > 0;
  const open = () => openDetails('OrderHistoryOnlineDetailsScreen', row);
  return (
    <PurchaseCard
      statusTexts={[
        isReturnTrackingEnabled && getReturnStatusText(tr, details),
        status === OrderStatus.CANCELLED && { text: tr.string(Order.ORDER_CANCELLED), id: testIds.CancelledStatus },
      ]}
      date={{
        text: formatOrderHistoryDates(orderHistory.purchaseDate, 'D MMMM YYYY', tr),
        id: id(testIds.PurchaseDate),
      }}
      summary={
        orderDetails &&
        joinTexts(
          [
            { text: formatOrderNumber(tr, details.code) },
            { text: formatItemCount(tr, details.numberOfItems) },
            total >= 0 && {
              text: formatCurrencyValue(total, details.currencyIso),
              id: id(testIds.OrderPrice),
              isBold: true,
            },
          ],
          ' | ',
          id(testIds.OrderNumber),
        )
      }
      notes={getDestinationTexts(tr, row, index)}
      pictures={{
        lines: lines.filter(({ skuCode, imageUrl }) => skuCode && imageUrl),
        id: id(testIds.OrderImage),
        rowId: testIds.OrderImageView,
      }}
      button={
        status === OrderStatus.SHIPPING &&
        details.shippingAddress &&
        !isOrderHistoryForEGC(lines) && {
          label: tr.string(Order.TRACK_ORDER),
          onPress: open,
          id: id(testIds.TrackOrderButton),
        }
      }
      links={[
        { label: tr.string(Order.ORDER_DETAILS), onPress: open, id: id(testIds.OrderDetails) },
        showOrderCancel(row, canCancel) && {
          label: tr.string(Order.CANCEL_ORDER),
          onPress: () => showOrderCancelPopup({ orderHistory, email }).catch(ignore),
          id: id(testIds.CancelBtn),
        },
        isReturnTrackingEnabled &&
          hasReturnsInApp &&
          isSent &&
          !isOrderHasOnlyGC(lines) && {
            label: tr.string(Order.START_RETURN_OR_EXCHANGE),
            onPress: () =>
              goToExchangeAndReturns(componentId, details, email, StartExchangeReturnOptions.PurchaseHistory),
            id: id(testIds.ReturnOrExchangeBtn),
          },
      ]}
    />
  );
}
