import { formatCurrencyValue } from '@/core/money';
import { isVka } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ScreenTheme, type StyledScreenProps, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { formatOrderHistoryDates } from '../model/dates';
import { parseAmount } from '../model/money';
import type { Line, OrderRow } from '../model/records';
import { formatItemCount, formatOrderNumber } from '../model/texts';
import { goToProduct } from '../navigation';
import { joinTexts } from '../parts/conditionalList';
import { toShownLine } from './lines';
import { PurchaseDetails } from './PurchaseDetails';

const { Bag, Order, OrderConfirmation } = trKeys;

type Entry = NonNullable<OrderRow['orderHistory']['entries']>[number];

const toOrderLine = ({
  color,
  imageURL,
  lineTotal,
  orderedQuantity,
  productName,
  size,
  skuCode,
  productCode,
}: Entry): Line => ({
  skuCode: skuCode || productCode,
  imageUrl: imageURL,
  styleName: productName,
  priceValue: parseAmount(lineTotal),
  skuColor: color,
  skuSize: size,
  quantity: parseAmount(orderedQuantity),
});

type Props = StyledScreenProps & { orderHistoryDetails: OrderRow };

/** Shows the receipt of a store purchase that is recorded in the member's account. */
function RecordedReceipt({ orderHistoryDetails: { orderHistory } }: Props) {
  const tr = useTr();
  const { currencyIso, entries = [], orderId, purchaseDate, store, subTotal, Total, totalDiscount } = orderHistory;
  const money = (amount: unknown) => formatCurrencyValue(parseAmount(amount), currencyIso);
  const total = parseAmount(Total) ? money(Total) : '';
  const show = (isReturned: boolean) =>
    entries
      .filter(({ status }) => (status === 'RETOUR') === isReturned)
      .map((entry, at) => {
        const line = toOrderLine(entry);
        return toShownLine(tr, line, {
          key: String(at),
          currency: currencyIso,
          code: entry.productCode,
          links: [Boolean(line.imageUrl) && { label: tr.string(Order.BUY_AGAIN), onPress: () => goToProduct(line) }],
        });
      });
  const [bought, returned] = [show(false), show(true)];
  return (
    <PurchaseDetails
      page={{
        title: { text: formatOrderHistoryDates(purchaseDate, 'D MMMM YYYY', tr) },
        mark: { text: tr.string(Order.STORE).toUpperCase() },
        texts: [
          joinTexts(
            [
              { text: formatOrderNumber(tr, orderId) },
              { text: formatItemCount(tr, orderHistory.totalNoOfItems) },
              { text: total, isBold: true },
            ],
            ' | ',
          ),
          Boolean(store?.name) && { text: String(store?.name) },
        ],
        sections: [
          bought.length > 0 && {
            key: 'purchased',
            headings: [
              {
                text: `${tr.string(Order.PURCHASED)} ${formatOrderHistoryDates(purchaseDate, 'D MMMM', tr)}`.toUpperCase(),
              },
            ],
            lines: bought,
          },
          returned.length > 0 && {
            key: 'returned',
            headings: [{ text: tr.string(Order.RETURNED).toUpperCase() }],
            lines: returned,
          },
        ],
        blocks: [
          {
            title: { text: tr.string(Order.STORE_INFO).toUpperCase() },
            texts: [{ text: store?.name ?? '' }],
          },
          {
            title: { text: tr.string(Order.TRANSACTION).toUpperCase() },
            texts: [
              { text: `${tr.withColon(tr.string(Order.TRANSACTION))} ${orderId ?? ''}` },
              Boolean(store?.code) && { text: `${tr.withColon(tr.string(Order.STORE_CODE))} ${store?.code}` },
            ],
            barcode: orderId,
          },
        ],
        amounts: [
          { label: tr.string(OrderConfirmation.SUBTOTAL), value: money(subTotal) },
          parseAmount(totalDiscount) !== 0 && {
            label: tr.string(OrderConfirmation.DISCOUNT),
            value: `-${money(totalDiscount)}`,
          },
          {
            label: tr.string(OrderConfirmation.TOTAL),
            note: isVka ? undefined : tr.string(Bag.INCLUDES_VAT),
            value: total,
            isTotal: true,
          },
        ],
      }}
    />
  );
}

export const OrderHistoryRetailDetailsScreen = withScreenStyle(withScreenWrapper(RecordedReceipt), {
  theme: ScreenTheme.light,
  headerTitleScreen: Order.ORDER_DETAILS,
});
