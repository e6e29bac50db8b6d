import { formatCurrencyValue } from '@/core/money';
import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { OrderTracking, trackOrder } from '../analytics';
import { formatOrderHistoryDates } from '../model/dates';
import { normaliseIndianLine } from '../model/indianLine';
import { getRefundTotal, isOrderReturnable, parseAmount } from '../model/money';
import { type IndianRow, OrderStatus } from '../model/records';
import { formatItemCount, formatOrderNumber } from '../model/texts';
import { openOrderOnWebSite } from '../navigation';
import { joinTexts } from '../parts/conditionalList';
import { PurchaseCard } from '../parts/PurchaseCard';
import { getDestinationTexts } from './destination';
import type { OrderRowProps } from './OnlineOrder';
import { useOpenIndianOrder } from './useOpenDetails';

const testIds = automation.id.PurchaseHistory;
const { Order } = trKeys;

const canTrack = ({ orderDetails, status }: IndianRow) =>
  Boolean(orderDetails?.SearchCriteria1) && status !== OrderStatus.CANCELLED && status !== OrderStatus.RETURNED;

/** An order in India's purchase history. Tracking and returns open the shop's web site. */
export function IndianOrder({ componentId, row, index }: OrderRowProps<IndianRow>) {
  const tr = useTr();
  const email = useAppSelector(({ user }) => user.data.uid);
  const open = useOpenIndianOrder(componentId);
  const { orderHistory, orderDetails: details = {} } = row;
  const { currencyIso, numberOfItems } = details;
  const code = details.code ?? orderHistory.code;
  const id = (template: string) => format(template, { index });
  const total = parseAmount(details.orderGrandTotalPriceValue) - getRefundTotal(details);
  const canReturn = isOrderReturnable(row);
  const lines = (orderHistory.entries ?? []).flatMap(({ product }) =>
    product ? [normaliseIndianLine({ product })] : [],
  );
  return (
    <PurchaseCard
      statusTexts={[row.status === OrderStatus.CANCELLED && { text: tr.string(Order.ORDER_CANCELLED) }]}
      date={{ text: formatOrderHistoryDates(orderHistory.placed, 'D MMMM YYYY', tr), id: id(testIds.PurchaseDate) }}
      summary={joinTexts(
        [
          { text: formatOrderNumber(tr, code) },
          row.orderDetails && { text: formatItemCount(tr, numberOfItems) },
          row.orderDetails && {
            text: formatCurrencyValue(total, currencyIso),
            id: id(testIds.OrderPrice),
            isBold: true,
          },
        ],
        ' | ',
        id(testIds.OrderNumber),
      )}
      notes={[...getDestinationTexts(tr, row, index), canReturn && { text: tr.string(Order.RETURN_AVAILABLE_ONLINE) }]}
      pictures={{ lines, id: id(testIds.OrderImage) }}
      button={
        canTrack(row) && {
          label: tr.string(Order.TRACK_ORDER),
          onPress: () => openOrderOnWebSite(row, email, Order.TRACK_ORDER),
          id: id(testIds.TrackOrderButton),
        }
      }
      links={[
        {
          label: tr.string(Order.ORDER_DETAILS),
          onPress: () => open(row),
          id: id(testIds.OrderDetails),
        },
        canReturn && {
          label: tr.string(Order.START_RETURN),
          onPress() {
            trackOrder(OrderTracking.FindOrderClick, code);
            openOrderOnWebSite(row, email, Order.START_RETURN);
          },
        },
      ]}
    />
  );
}
