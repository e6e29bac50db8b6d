import type { PurchaseDetails, PurchaseSummary } from '@/records/india';
import type { OrderDetails, OrderLine, OrderLineGroup, OrderListEntry, StorePurchase } from '@/records/order';

/** The order services leave out whatever they don't know, so nothing in their records can be relied on. */
export type Partly<T> = T extends readonly (infer Item)[]
  ? Partly<Item>[]
  : T extends object
    ? { [Key in keyof T]?: Partly<T[Key]> }
    : T;

/** Where the lines of an order are on their way to the shopper, or back. */
export type Stage =
  'processingGroup' | 'shippingGroup' | 'readyForPickupGroup' | 'pickedupGroup' | 'cancelledGroup' | 'returnGroup';

export type Line = Partly<OrderLine> & {
  /** In India, how far a return has come. */
  status?: string;
};
export type LineGroup = Partly<OrderLineGroup>;

type Payment = OrderDetails['billingInfo'][number] & { PaymentType: string; billingAddress: { email: string } };

/** What is known of an order in any edition. Each stage holds one list, whose name differs between them. */
export type Details = Partly<Omit<OrderDetails, Stage | 'billingInfo'>> &
  Partly<Omit<PurchaseDetails, keyof OrderDetails>> & { billingInfo?: Partly<Payment>[] } & {
    [Name in Stage]?: { [list: string]: LineGroup[] | undefined };
  };

/** An order as the history hands it to its page. */
export type OrderRow<Summary = Partly<OrderListEntry>> = {
  orderHistory: Summary;
  /** The rest is there once the details have been read. */
  orderDetails?: Details;
  orderLineItems?: Line[];
  status?: OrderStatus;
};
export type IndianRow = OrderRow<Partly<PurchaseSummary>>;
export type TillPurchase = Partly<StorePurchase>;

export const OrderStatus = { PROCESSING: 0, SHIPPING: 1, CANCELLED: 2, DELIVERED: 3, RETURNED: 4 } as const;
export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus];
