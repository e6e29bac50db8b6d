import { parseAmount } from './money';
import type { Details, Line, TillPurchase } from './records';

type TillLine = NonNullable<TillPurchase['sales_line_items']>[number];

export function toOrderLine({ pc9, image_url, product_url, name, color, size, ...line }: TillLine): Line {
  const price = parseAmount(line.regular_sales_unit_price);
  return {
    skuCode: pc9,
    imageUrl: image_url,
    productUrl: product_url,
    quantity: parseAmount(line.quantity),
    skuColor: color,
    skuSize: size,
    styleName: name,
    priceValue: price,
    subTotalPriceValue: price,
    basePriceValue: price,
  };
}

/** The name and the address of the store, in one line. */
export const formatStore = ({ name, addr_line_1, city, state, zip }: TillPurchase['store_info'] = {}): string =>
  [name, addr_line_1, city, state, zip].filter(Boolean).join(', ');

/** Converts a purchase at a till to the format of an online order. */
export function toOnlineOrderDetails(purchase: TillPurchase): Details {
  const { sales_line_items = [], return_line_items = [], billing_info = [] } = purchase;
  return {
    pickedupGroup: {
      pickedupGroupData: [{ orderLineDetails: sales_line_items.map(toOrderLine), groupDate: purchase.order_date }],
    },
    returnGroup: {
      returnGroupData: [
        { orderLineDetails: return_line_items.map(toOrderLine), groupDate: return_line_items[0]?.return_date },
      ],
    },
    billingInfo: billing_info.map(({ payment_card_type, payment_card_last_4_digit }) => ({
      cardCardType: payment_card_type,
      cardAccountNumber: payment_card_last_4_digit,
    })),
    code: purchase.unique_transaction_id,
    orderSubTotalValue: parseAmount(purchase.order_total_amount),
    orderTaxTotalValue: parseAmount(purchase.tax_amount),
    orderDiscountTotalPriceValue: parseAmount(purchase.discount_amount),
  };
}
