import { useEffect, useEffectEvent } from 'react';
import { isOrderHasOnlyGC } from '@/commerce/giftCards';
import { ignore } from '@/core/ignore';
import { formatCurrencyValue } from '@/core/money';
import { navDismissOrPop } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import type { Country } from '@/records/address';
import { dataProp, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { FailureNotice, Spinner } from '@/ui/controls';
import { showOrderCancelPopup } from '@/ui/popups';
import { ScreenTheme, type StyledScreenProps, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { OrderHistoryPageNames, StartExchangeReturnOptions, trackOrderHistoryPage } from '../analytics';
import { loadOrder } from '../loadOrder';
import { getOrderAmounts } from '../model/amounts';
import { formatOrderHistoryDates } from '../model/dates';
import { getLinesAtStage } from '../model/history';
import { parseAmount, showOrderCancel } from '../model/money';
import { type OrderRow, OrderStatus } from '../model/records';
import { formatItemCount, formatOrderNumber, formatShippingAddress, isOrderHistoryForEGC } from '../model/texts';
import { goToExchangeAndReturns, showPickupCode } from '../navigation';
import { joinTexts } from '../parts/conditionalList';
import { useOrderRules } from '../useOrderRules';
import { getOnlineBlocks } from './onlineBlocks';
import { getOnlineSections } from './onlineSections';
import { PickupStore } from './PickupStore';
import { PurchaseDetails } from './PurchaseDetails';

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

type Props = StyledScreenProps & { orderHistoryDetails: OrderRow; email?: string; country?: Partial<Country> };

/** The page of an online order in the Americas or Europe. */
function OnlineOrderPage({ orderHistoryDetails: row, email, country, componentId, navTransitionType }: Props) {
  const tr = useTr();
  const { canCancel, ...rules } = useOrderRules();
  const tooltips = useAppSelector((state) => dataProp(state, 'cms', 'refundToopTipDetails'))?.entries?.[0];
  useEffect(() => trackOrderHistoryPage(OrderHistoryPageNames.ORDER_DETAILS), []);

  const { orderHistory, orderDetails: details = {}, orderLineItems: lines, status } = row;
  const { code, currencyIso, numberOfItems = 0, pickupInfo, returnLink, storeAddress } = details;
  const isEGiftCard = isOrderHistoryForEGC(lines);
  const total = parseAmount(details.orderGrandTotalPriceValue);
  const date = formatOrderHistoryDates(orderHistory.purchaseDate, 'D MMMM YYYY', tr);
  const ship = formatShippingAddress(tr, details, isEGiftCard);
  const canReturn =
    rules.isReturnTrackingEnabled &&
    rules.hasReturnsInApp &&
    status === OrderStatus.SHIPPING &&
    Boolean(returnLink) &&
    !isOrderHasOnlyGC(getLinesAtStage(details, 'shippingGroup'));

  const close = () => navDismissOrPop({ componentId, navTransitionType }).catch(ignore);

  return (
    <PurchaseDetails
      page={{
        ids: { summary: testIds.DesctiptionContainer, amounts: testIds.PriceContainer },
        title: { text: formatOrderNumber(tr, orderHistory.orderId ?? code), id: testIds.OrderNumber },
        texts: [
          joinTexts(
            [
              { text: date },
              { text: formatItemCount(tr, numberOfItems, numberOfItems === 1) },
              total >= 0 && { text: formatCurrencyValue(total, currencyIso), id: testIds.Price },
            ],
            ' | ',
            testIds.Date,
          ),
          ship !== undefined && { text: ship, id: isEGiftCard ? testIds.ShippingEGC : testIds.ShippingAddress },
        ],
        links: [
          canReturn && {
            label: tr.string(Order.START_RETURN_OR_EXCHANGE),
            onPress: () => goToExchangeAndReturns(componentId, details, email, StartExchangeReturnOptions.Order),
            id: testIds.StartReturnOrExchange,
          },
          showOrderCancel(row, canCancel) && {
            label: tr.string(Order.CANCEL_ORDER),
            onPress: () => showOrderCancelPopup({ orderHistory, email, onDismiss: close }).catch(ignore),
            id: automation.id.PurchaseHistory.CancelBtn,
          },
        ],
        // A cancelled order cannot be picked up, so it has no button for the pickup code.
        button: code !== undefined &&
          status !== OrderStatus.CANCELLED &&
          storeAddress &&
          pickupInfo && {
            label: tr.string(Order.TAP_AND_SCAN),
            onPress: () => showPickupCode(code),
            id: testIds.TapAndScan,
          },
        sections: getOnlineSections(row, { tr, componentId, email, country, tooltips, ...rules }),
        blocks: getOnlineBlocks(tr, details, isEGiftCard),
        amounts: getOrderAmounts(tr, details),
      }}
    >
      {storeAddress && <PickupStore store={storeAddress} />}
    </PurchaseDetails>
  );
}

/**
 * Loads the details of the order if the order list could not load them. Without the details, the page would show the
 * price 0.
 */
function OnlineOrder(props: Props) {
  const { email = '', orderHistoryDetails: initialRow } = props;
  const dispatch = useAppDispatch();
  const isKnown = Boolean(initialRow.orderDetails) || !initialRow.orderHistory.orderId;
  const { answer: row, error, ask } = useLatestAnswer(isKnown ? initialRow : undefined);
  const load = () => ask(loadOrder(dispatch, email, initialRow.orderHistory));
  const loadIfMissing = useEffectEvent(() => {
    if (!row) void load();
  });
  useEffect(() => loadIfMissing(), []);
  if (error) return <FailureNotice error={error} onRetry={load} />;
  return row ? <OnlineOrderPage {...props} orderHistoryDetails={row} /> : <Spinner />;
}

export const OrderHistoryOnlineDetailsScreen = withScreenStyle(withScreenWrapper(OnlineOrder), {
  theme: ScreenTheme.light,
  headerTitleScreen: Order.ORDER_DETAILS,
});
