import { formatCurrencyValue } from '@/core/money';
import { trKeys, useTr } from '@/i18n';
import { dataProp, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { trackTooltipClick } from '../analytics';
import { formatDate, formatOrderHistoryDates } from '../model/dates';
import { groupsIn } from '../model/history';
import { amountIn } from '../model/money';
import { getPaymentMode, paymentDetails } from '../model/payment';
import type { Details, Line, TillPurchase } from '../model/records';
import { storeLine } from '../model/storePurchase';
import { itemCount, orderNumber } from '../model/texts';
import { goToProduct, navigateToReturnPolicy } from '../open';
import { useOrderRules } from '../useOrderRules';
import { showLine } from './lines';
import { PurchaseDetails } from './PurchaseDetails';
import { numbered } from './returnSection';

const { OrderHistoryDetailInStore: ids, StoreInfoPurchaseHistory: storeIds } = automation.id;
const { Order, OrderConfirmation } = trKeys;

const lineIds = {
  panel: ids.ItemContainerParent,
  picture: ids.ImageContainer,
  name: ids.ItemName,
  code: ids.ItemCode,
  price: ids.ItemPrice,
  color: ids.Text,
  size: ids.Size,
  quantity: ids.Quantity,
};

type Props = StyledScreenProps & { order?: TillPurchase; orderDetails?: Details; refundText?: string };

/** The receipt of a purchase at a till. */
function StoreReceipt({ order = {}, orderDetails: details = {}, refundText }: Props) {
  const tr = useTr();
  const { tracksReturns } = useOrderRules();
  const shopCurrency = useAppSelector((state) => dataProp(state, 'baseStore', 'defaultCurrency'))?.isocode;
  const currency = details.currencyIso ?? shopCurrency;
  const money = (amount: unknown) => formatCurrencyValue(amountIn(amount), currency);
  const { order_date, order_total_amount, sales_line_items = [], store_info = {}, unique_transaction_id: id } = order;
  const { addr_line_1, city, code: storeCode, name, state, zip } = store_info;
  const discount = amountIn(details.orderDiscountTotalPriceValue);
  const tax = amountIn(details.orderTaxTotalValue);

  const show = (key: string, lines: Line[], isAgain: boolean) =>
    lines.map((line, at) =>
      showLine(tr, line, {
        key: `${key}-orderIndex${at}`,
        currency,
        showsCode: true,
        ids: lineIds,
        links: [isAgain && { label: tr.string(Order.BUY_AGAIN), onPress: () => goToProduct(line), id: ids.BuyAgain }],
      }),
    );
  return (
    <PurchaseDetails
      page={{
        title: { text: orderNumber(tr, id), id: ids.OrderNumber },
        texts: [
          {
            text: [
              formatOrderHistoryDates(order_date, 'MMMM D, YYYY', tr),
              itemCount(tr, sales_line_items.length),
              money(order_total_amount),
            ]
              .filter(Boolean)
              .join(' | '),
            id: storeIds.DateAndOrderNo,
          },
          { text: storeLine(order.store_info), id: storeIds.StoreTitle },
        ],
        links: [{ label: tr.string(Order.RETURN_POLICY), onPress: navigateToReturnPolicy, id: ids.ReturnPolicy }],
        sections: groupsIn(details, 'returnGroup').map(
          ({ groupDate, orderLineDetails = [], pendingReturn }, at, { length }) =>
            orderLineDetails.length > 0 && {
              key: `returnGroupIndex-${at}`,
              headings: [
                numbered(tr, Order.RETURN_NUMBER, at, length),
                tracksReturns && {
                  text: tr.string(Order.RETURNED_ON, { date: formatOrderHistoryDates(groupDate, 'MMMM DD', tr) }),
                  id: ids.ReturnOn,
                },
              ],
              question: tracksReturns &&
                Boolean(refundText) && {
                  text: tr.string(Order.REFUND_EXPECTATION),
                  title: tr.string(Order.REFUND_PROCESS),
                  answer: String(refundText),
                  onOpen: () => trackTooltipClick(false, details.code),
                },
              lines: show(`returnGroupIndex-${at}`, orderLineDetails, !pendingReturn),
            },
        ),
        blocks: [
          {
            title: { text: tr.string(Order.STORE_INFO).toUpperCase(), id: ids.StoreTitle },
            texts: [
              { text: name ?? '', id: ids.StoreName },
              { text: addr_line_1 ?? '', id: ids.AddressOne },
              { text: [city, state, zip].filter(Boolean).join(' '), id: ids.StoreZip },
            ].filter(({ text }) => text),
          },
          {
            title: { text: tr.string(Order.PURCHASE_INFO), id: ids.TransactionTitle },
            texts: [
              { text: `${tr.string(Order.TRANSACTION)} ${tr.string(Order.ID)}${id ?? ''}`, id: ids.Transaction },
              { text: `${tr.withColon(tr.string(Order.STORE_CODE))} ${storeCode ?? ''}`, id: ids.StoreCode },
              {
                text: `${tr.withColon(tr.string(Order.DATE_TIME))} ${formatDate(order_date, 'D MMMM YYYY, hh:mm A', tr)}`,
                id: ids.DateTime,
              },
            ],
            barcode: details.code ?? id,
          },
          {
            title: { text: tr.string(OrderConfirmation.PAYMENT_INFO), id: ids.PaymentInfo },
            payments: (details.billingInfo ?? []).map((paid) => ({
              paymentMode: getPaymentMode(paid),
              expressPaymentDetails: paymentDetails(paid),
              text: paid.billingAddress?.email,
            })),
          },
        ],
        amounts: [
          discount !== 0 && { label: tr.string(OrderConfirmation.DISCOUNT), value: `-${money(discount)}` },
          tax !== 0 && { label: tr.string(OrderConfirmation.ESTIMATED_TAX), value: money(tax) },
          {
            label: tr.string(OrderConfirmation.TOTAL),
            value: order_total_amount ? money(order_total_amount) : '',
            isTotal: true,
            automationId: ids.TotalContainer,
          },
        ],
      }}
    />
  );
}

const Screen = (props: Props) => (
  <ScreenWrapper>
    <StoreReceipt {...props} />
  </ScreenWrapper>
);

export const OrderHistoryDetailsInStoreScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: Order.PURCHASE_DETAILS,
});
