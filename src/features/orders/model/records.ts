import type { PurchaseDetails, PurchaseSummary } from '@/records/india';
import type { OrderDetails, OrderLine, OrderLineGroup, OrderListEntry, StorePurchase } from '@/records/order';

/** Like `Partial`, but on all levels. The order services leave out every field that they do not know. */
export type DeepPartial<T> = T extends readonly (infer Item)[]
  ? DeepPartial<Item>[]
  : T extends object
    ? { [Key in keyof T]?: DeepPartial<T[Key]> }
    : T;

/** The order services group the products of an order by these statuses. */
export type Stage =
  'processingGroup' | 'shippingGroup' | 'readyForPickupGroup' | 'pickedupGroup' | 'cancelledGroup' | 'returnGroup';

export type Line = DeepPartial<OrderLine> & {
  /** In India, the status of the return. */
  status?: string;
};
export type LineGroup = DeepPartial<OrderLineGroup>;

type Payment = OrderDetails['billingInfo'][number] & { PaymentType: string; billingAddress: { email: string } };

/**
 * The details of an order in any edition. Each stage contains one list, under a name that differs from stage to stage.
 */
export type Details = DeepPartial<Omit<OrderDetails, Stage | 'billingInfo'>> &
  DeepPartial<Omit<PurchaseDetails, keyof OrderDetails>> & { billingInfo?: DeepPartial<Payment>[] } & {
    [Name in Stage]?: { [list: string]: LineGroup[] | undefined };
  };

/** An order in the purchase history, with the details that its page shows. */
export type OrderRow<Summary = DeepPartial<OrderListEntry>> = {
  orderHistory: Summary;
  /** These fields are missing until the details have been loaded. */
  orderDetails?: Details;
  orderLineItems?: Line[];
  status?: OrderStatus;
};
export type IndianRow = OrderRow<DeepPartial<PurchaseSummary>>;
export type TillPurchase = DeepPartial<StorePurchase>;

export const OrderStatus = { PROCESSING: 0, SHIPPING: 1, CANCELLED: 2, DELIVERED: 3, RETURNED: 4 } as const;
export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus];
