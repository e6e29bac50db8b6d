import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { formatCurrencyValue } from '@/core/money';
import { navPush, navShowModal, rememberScreen } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { dataProp, useAppDispatch, useAppSelector, vkaFlows } from '@/store';
import { automation } from '@/ui/automation';
import { showErrorPopup } from '@/ui/popups';
import { formatOrderHistoryDates, isPast } from '../model/dates';
import { parseAmount } from '../model/money';
import type { Line, OrderRow, TillPurchase } from '../model/records';
import { formatStore, toOnlineOrderDetails, toOrderLine } from '../model/storePurchase';
import { formatItemCount, formatOrderNumber } from '../model/texts';
import { navigateToReturnPolicy } from '../navigation';
import { joinTexts } from '../parts/conditionalList';
import { PurchaseCard } from '../parts/PurchaseCard';
import { useOrderRules } from '../useOrderRules';
import type { OrderRowProps } from './OnlineOrder';

const { Order } = trKeys;
const profileTestIds = automation.id.ProfileScreen;
const testIds = automation.id.OrderHistoryInStore;

type RecordedPurchase = OrderRow['orderHistory'];

/**
 * Where a store purchase is shown: on a card of the profile (`RecentHistory`) or in the purchase history
 * (`OrderHistory`). The card already has a link to the details, so only the purchase history adds one to the purchase.
 */
export const OrderHistoryType = { RecentHistory: 'RecentHistory', OrderHistory: 'OrderHistory' } as const;
type OrderHistoryType = (typeof OrderHistoryType)[keyof typeof OrderHistoryType];

type RetailProps = {
  componentId: string;
  /** A row of the purchase history, or only its `orderHistory`. */
  order: OrderRow | RecordedPurchase;
  historyType: OrderHistoryType;
  /** True on the profile's card, which shows at most 6 pictures. */
  isForLoyalty?: boolean;
};

/** A store purchase that is recorded in the member's account. */
export function OrderHistoryRetail({ componentId, order, historyType, isForLoyalty }: RetailProps) {
  const tr = useTr();
  const row: OrderRow = 'orderHistory' in order ? order : { orderHistory: order as RecordedPurchase };
  const { currencyIso, entries = [], orderId, purchaseDate, store, Total, totalNoOfItems } = row.orderHistory;
  const isListed = historyType === OrderHistoryType.OrderHistory;
  const lines: Line[] = entries
    .slice(0, isForLoyalty ? 6 : undefined)
    .filter(({ skuCode }) => skuCode)
    .map(({ skuCode, imageURL, productName }) => ({ skuCode, imageUrl: imageURL, styleName: productName }));
  const open = () =>
    navPush(componentId, { name: 'OrderHistoryRetailDetailsScreen', passProps: { orderHistoryDetails: row } });
  return (
    <PurchaseCard
      isFramed={!isListed}
      date={{ text: formatOrderHistoryDates(purchaseDate, 'D MMMM YYYY', tr), id: profileTestIds.OrderPurchaseDate }}
      mark={isListed && { text: tr.string(Order.STORE).toUpperCase(), id: profileTestIds.OrderStore }}
      summary={joinTexts(
        [
          { text: formatOrderNumber(tr, orderId) },
          { text: formatItemCount(tr, totalNoOfItems) },
          parseAmount(Total) !== 0 && {
            text: formatCurrencyValue(parseAmount(Total), currencyIso),
            id: profileTestIds.OrderPrice,
            isBold: true,
          },
        ],
        ' | ',
        profileTestIds.OrderNumber,
      )}
      notes={[{ text: store?.name ?? '', id: profileTestIds.StoreName }]}
      pictures={{ lines, id: profileTestIds.OrderImage }}
      links={[
        isListed && {
          label: tr.string(Order.PURCHASE_DETAILS),
          onPress: () => open().catch(ignore),
          id: profileTestIds.PurchaseHistoryUnderline,
        },
      ]}
    />
  );
}

/**
 * A purchase at a self-checkout has "SCO" in its number. Its details are loaded in the same way as those of an online
 * order.
 */
const isSelfCheckout = (id: string) => id.includes('SCO');

/**
 * Returns a function that loads the receipt and opens it. The receipt is not loaded earlier, because products may be
 * returned at any time.
 */
function useOpenPurchase(order: TillPurchase) {
  const dispatch = useAppDispatch();
  const [isOpening, setIsOpening] = useState(false);
  const email = useAppSelector(({ user }) => user.data.uid) ?? '';
  const refundText = useAppSelector(
    (state) => dataProp(state, 'cms', 'refundToopTipDetails')?.entries?.[0]?.zipper_happy_returns_message?.copy,
  );
  const { unique_transaction_id: id = '' } = order;
  const readDetails = async () =>
    isSelfCheckout(id)
      ? vkaFlows.orderHistory.fetchOrderHistoryDetails(dispatch, { email, orderNumber: id })
      : toOnlineOrderDetails(
          await vkaFlows.orderHistoryInStore.fetchOrderHistoryDetailsInStore(dispatch, { orderId: id }),
        );
  async function open() {
    const isWaiting = rememberScreen();
    setIsOpening(true);
    const outcome = await readDetails().then(
      (orderDetails) => ({ orderDetails }),
      (error: unknown) => ({ error }),
    );
    setIsOpening(false);
    // The shopper may have opened another screen in the meantime, which the receipt must not cover.
    if (!isWaiting()) return;
    if ('error' in outcome) return void showErrorPopup(outcome.error);
    const passProps = { order, refundText, ...outcome };
    await navShowModal({ name: 'OrderHistoryDetailsInStoreScreen', passProps }).catch(ignore);
  }
  return { open, isOpening };
}

/** A purchase at a till. It comes from the stores' own records. */
export function OrderHistoryInStore({ row: purchase }: OrderRowProps<TillPurchase>) {
  const tr = useTr();
  const currency = useAppSelector((state) => dataProp(state, 'baseStore', 'defaultCurrency'))?.isocode;
  const { isReturnTrackingEnabled } = useOrderRules();
  const { open, isOpening } = useOpenPurchase(purchase);
  const { order_date, order_total_amount, sales_line_items = [], return_line_items = [], store_info } = purchase;
  const hasReturned = return_line_items.some(({ return_date }) => isPast(return_date));
  const storeIds = automation.id.StoreInfoPurchaseHistory;
  return (
    <PurchaseCard
      statusTexts={[
        isReturnTrackingEnabled &&
          hasReturned && { text: tr.string(Order.RETURN_COMPLETE), id: testIds.ReturnCompleted },
      ]}
      date={{ text: formatOrderHistoryDates(order_date, 'MMMM D, YYYY', tr), id: testIds.Date }}
      summary={joinTexts(
        [
          { text: formatOrderNumber(tr, purchase.unique_transaction_id), id: storeIds.DateAndOrderNo },
          { text: formatItemCount(tr, sales_line_items.length), id: storeIds.TotalItems },
          {
            text: formatCurrencyValue(parseAmount(order_total_amount), currency),
            id: storeIds.TotalAmount,
            isBold: true,
          },
        ],
        ' | ',
      )}
      notes={[{ text: formatStore(store_info), id: storeIds.StoreTitle }]}
      pictures={{ lines: sales_line_items.map(toOrderLine), id: testIds.GoToProduct }}
      links={[
        {
          label: tr.string(Order.ORDER_DETAILS),
          onPress: open,
          id: testIds.OrderDateLine,
          isBusy: isOpening,
        },
        { label: tr.string(Order.RETURN_POLICY), onPress: navigateToReturnPolicy },
      ]}
    />
  );
}
