import { getCardLast4Digit, PaymentOption } from '@/commerce/cards';
import { formatCurrencyValue } from '@/core/money';
import { trKeys, useTr } from '@/i18n';
import { dataProp, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ScreenTheme, type StyledScreenProps, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { trackTooltipClick } from '../analytics';
import { formatDate, formatOrderHistoryDates } from '../model/dates';
import { getLineGroups } from '../model/history';
import { parseAmount } from '../model/money';
import { getPaymentMode, paymentDetails } from '../model/payment';
import type { Details, Line, TillPurchase } from '../model/records';
import { formatStore } from '../model/storePurchase';
import { formatItemCount, formatOrderNumber } from '../model/texts';
import { goToProduct, navigateToReturnPolicy } from '../navigation';
import { joinTexts } from '../parts/conditionalList';
import { useOrderRules } from '../useOrderRules';
import { createDatedHeading, createFilledSections, createNumberedHeading } from './headings';
import { toShownLine } from './lines';
import { PurchaseDetails } from './PurchaseDetails';
import type { Block } from './purchasePage';

const { OrderHistoryDetailInStore: ids, StoreInfoPurchaseHistory: storeIds } = automation.id;
const { Common, Order, OrderConfirmation } = trKeys;

const lineTestIds = {
  panel: ids.ItemContainerParent,
  row: ids.ItemRowContainer,
  picture: ids.ImageContainer,
  column: ids.ItemNameContainer,
  name: ids.ItemName,
  code: ids.ItemCode,
  price: ids.ItemPrice,
  color: ids.Text,
  sizes: ids.DescriptionRow,
};

type Payment = NonNullable<Details['billingInfo']>[number];

/**
 * Returns what the receipt shows about a payment: for a card its last digits, and for other payment methods the e-mail
 * address of the account.
 */
function createPaymentRow(paid: Payment): NonNullable<Block['payments']>[number] {
  const { billingAddress, cardAccountNumber, cardCardType: card = '', paymentOption } = paid;
  const id = ids.BillingInfoChild;
  const paymentMode = getPaymentMode(paid);
  const besideMark = (text = '') => ({ text, id: ids.PaymentLastFourDigit });
  // Purchases at a till do not name the payment method, so they are shown as card payments.
  if (!paymentMode || paymentOption === PaymentOption.CREDIT_CARD)
    return { id, card, text: besideMark(getCardLast4Digit(cardAccountNumber)) };
  return {
    id,
    paymentMode,
    expressPaymentDetails: paymentDetails(paid),
    text: besideMark(billingAddress?.email),
  };
}

const amountTestIds = {
  automationId: ids.LabelContainer,
  labelId: ids.PriceLabelText,
  valueId: ids.LineItemPrice,
};

type Props = StyledScreenProps & { order?: TillPurchase; orderDetails?: Details; refundText?: string };

/** Shows the receipt of a purchase at a till. */
function StoreReceipt({ order = {}, orderDetails: details = {}, refundText }: Props) {
  const tr = useTr();
  const { isReturnTrackingEnabled } = useOrderRules();
  const shopCurrency = useAppSelector((state) => dataProp(state, 'baseStore', 'defaultCurrency'))?.isocode;
  const currency = details.currencyIso ?? shopCurrency;
  const money = (amount: unknown) => formatCurrencyValue(parseAmount(amount), currency);
  const { order_date, order_total_amount, sales_line_items = [], store_info = {}, unique_transaction_id: id } = order;
  const { addr_line_1, city, code: storeCode, name, state, zip } = store_info;
  const discount = parseAmount(details.orderDiscountTotalPriceValue);
  const tax = parseAmount(details.orderTaxTotalValue);

  const question = isReturnTrackingEnabled &&
    Boolean(refundText) && {
      text: tr.string(Order.REFUND_EXPECTATION),
      title: tr.string(Order.REFUND_PROCESS),
      answer: String(refundText),
      onOpen: () => trackTooltipClick(false, details.code),
      ids: { text: ids.RefundExpection, title: ids.RefundProcess, answer: ids.RefundText },
    };
  const show = (key: string, lines: Line[], isAgain: boolean) =>
    lines.map((line, at) => ({
      ...toShownLine(tr, line, {
        key: `${key}-orderIndex${at}`,
        currency,
        code: line.skuCode,
        ids: lineTestIds,
        links: [isAgain && { label: tr.string(Order.BUY_AGAIN), onPress: () => goToProduct(line), id: ids.BuyAgain }],
      }),
      question,
      sizes: [
        { text: line.skuSize ?? '', id: ids.Size },
        Boolean(line.quantity) && {
          text: `${tr.withColon(tr.string(Common.QTY))} ${line.quantity}`,
          id: ids.Quantity,
        },
      ],
    }));
  return (
    <PurchaseDetails
      page={{
        ids: {
          page: ids.Container,
          header: ids.ItemContainer,
          overview: ids.ContentContainer,
          summary: ids.DescriptionContainer,
          amounts: ids.PriceContainer,
        },
        title: { text: formatOrderNumber(tr, id), id: ids.ItemContainer },
        texts: [
          joinTexts(
            [
              { text: formatOrderHistoryDates(order_date, 'MMMM D, YYYY', tr), id: storeIds.DateAndOrderNo },
              { text: formatItemCount(tr, sales_line_items.length), id: storeIds.TotalItems },
              { text: money(order_total_amount), id: storeIds.TotalAmount, isBold: true },
            ],
            ' | ',
          ),
          { text: formatStore(order.store_info), id: storeIds.StoreTitle },
        ],
        links: [{ label: tr.string(Order.RETURN_POLICY), onPress: navigateToReturnPolicy, id: ids.ReturnPolicy }],
        sections: createFilledSections(
          getLineGroups(details, 'returnGroup'),
          ({ groupDate, orderLineDetails = [], pendingReturn }, at, total) => ({
            key: `returnGroupIndex-${at}`,
            headings: [
              createNumberedHeading(tr, Order.RETURN_NUMBER, at, total, ids.ReturnNumber),
              isReturnTrackingEnabled && createDatedHeading(tr, Order.RETURNED_ON, groupDate, 'MMMM DD', ids.ReturnOn),
            ],
            lines: show(`returnGroupIndex-${at}`, orderLineDetails, !pendingReturn),
          }),
        ),
        blocks: [
          {
            id: ids.StoreContainer,
            title: { text: tr.string(Order.STORE_INFO).toUpperCase(), id: ids.StoreTitle },
            texts: [
              { text: name ?? '', id: ids.StoreName },
              { text: addr_line_1 ?? '', id: ids.AddressOne },
              joinTexts(
                [
                  { text: city ?? '', id: ids.City },
                  { text: state ?? '', id: ids.State },
                  { text: zip ?? '', id: ids.Zip },
                ],
                ' ',
                ids.StoreZip,
              ),
            ],
          },
          {
            id: ids.TransactionContainer,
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
            barcodeId: ids.BarcodeContainer,
          },
          {
            id: ids.SummaryInfoContainer,
            title: { text: tr.string(OrderConfirmation.PAYMENT_INFO), id: ids.PaymentInfo },
            payments: (details.billingInfo ?? []).map(createPaymentRow),
          },
        ],
        amounts: [
          discount !== 0 && {
            label: tr.string(OrderConfirmation.DISCOUNT),
            value: `-${money(discount)}`,
            ...amountTestIds,
          },
          tax !== 0 && { label: tr.string(OrderConfirmation.ESTIMATED_TAX), value: money(tax), ...amountTestIds },
          {
            label: tr.string(OrderConfirmation.TOTAL),
            value: order_total_amount ? money(order_total_amount) : '',
            isTotal: true,
            automationId: ids.TotalContainer,
            labelId: ids.TotalLabel,
            valueId: ids.TotalText,
          },
        ],
      }}
    />
  );
}

export const OrderHistoryDetailsInStoreScreen = withScreenStyle(withScreenWrapper(StoreReceipt), {
  theme: ScreenTheme.light,
  headerTitleScreen: Order.PURCHASE_DETAILS,
});
