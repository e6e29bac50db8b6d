import { useEffect } from 'react';
import { formatCurrencyValue } from '@/core/money';
import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ScreenTheme, type StyledScreenProps, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { OrderHistoryPageNames, OrderTracking, trackOrder, trackOrderHistoryPage } from '../analytics';
import { formatOrderHistoryDates } from '../model/dates';
import { getRefundTotal, isOrderReturnable, parseAmount } from '../model/money';
import { type IndianRow, OrderStatus } from '../model/records';
import { formatItemCount, formatOrderNumber, formatShippingAddress } from '../model/texts';
import { openOrderOnWebSite } from '../navigation';
import { joinTexts } from '../parts/conditionalList';
import { getIndianAmounts } from './indianAmounts';
import { getIndianSections } from './indianSections';
import { createDeliveryBlock, createShippingBlock } from './onlineBlocks';
import { PurchaseDetails } from './PurchaseDetails';

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Order, OrderConfirmation } = trKeys;

type Props = StyledScreenProps & { orderHistoryDetails: IndianRow };

function IndianOrderPage({ orderHistoryDetails: row }: Props) {
  const tr = useTr();
  const email = useAppSelector(({ user }) => user.data.uid);
  useEffect(() => trackOrderHistoryPage(OrderHistoryPageNames.ORDER_DETAILS), []);

  const { orderHistory, orderDetails: details = {} } = row;
  const { billingInfo = [], currencyIso, numberOfItems = 0 } = details;
  const code = details.code ?? orderHistory.code;
  const total = parseAmount(details.orderGrandTotalPriceValue) - getRefundTotal(details);
  const ship = formatShippingAddress(tr, details, false);
  const canReturn = isOrderReturnable(row);
  const isByCard = billingInfo[0]?.PaymentType?.replace('_', ' ') === 'CREDIT CARD';

  const open = (event: typeof OrderTracking.TrackOrderClick | typeof OrderTracking.FindOrderClick) => () => {
    trackOrder(event, code);
    openOrderOnWebSite(row, email, event === OrderTracking.FindOrderClick ? Order.START_RETURN : Order.TRACK_SHIPMENT);
  };
  return (
    <PurchaseDetails
      page={{
        title: { text: formatOrderNumber(tr, orderHistory.code), id: testIds.OrderNumber },
        texts: [
          row.status === OrderStatus.CANCELLED && { text: tr.string(Order.ORDER_CANCELLED) },
          joinTexts(
            [
              { text: formatOrderHistoryDates(orderHistory.placed, 'D MMMM YYYY', tr) },
              { text: formatItemCount(tr, numberOfItems, numberOfItems === 1) },
              { text: formatCurrencyValue(total, currencyIso), id: testIds.Price },
            ],
            ' | ',
            testIds.Date,
          ),
          ship !== undefined && { text: ship, id: testIds.ShippingAddress },
          canReturn && { text: tr.string(Order.RETURN_AVAILABLE_ONLINE), id: testIds.ReturnAvailable },
        ],
        links: [
          canReturn && {
            label: tr.string(Order.START_RETURN),
            onPress: open(OrderTracking.FindOrderClick),
            id: testIds.StartReturn,
          },
        ],
        sections: getIndianSections(tr, row, open(OrderTracking.TrackOrderClick)),
        blocks: [
          createShippingBlock(tr, details.shippingAddress),
          createDeliveryBlock(tr, details),
          billingInfo.length > 0 && {
            title: { text: tr.string(OrderConfirmation.PAYMENT_INFO), id: testIds.PaymentInfoText },
            texts: [{ text: isByCard ? 'Online Payment' : 'COD', id: testIds.PaymentMode }],
          },
        ],
        amounts: getIndianAmounts(tr, details, total),
      }}
    />
  );
}

export const OrderHistoryOnlineDetailsMERAKScreen = withScreenStyle(withScreenWrapper(IndianOrderPage), {
  theme: ScreenTheme.light,
  headerTitleScreen: Order.ORDER_DETAILS,
});
