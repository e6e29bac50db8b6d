import type { CartProduct } from './cart';
import type { OrderDetails, OrderLine, OrderLineGroup } from './order';
import type { ProductImage } from './product';

/** All records in this file come from India's services. */

export type WishListEntry = {
  id: string;
  /** The product's code. */
  productId: string;
  quantity: number;
  product: CartProduct & { galleryImageList: { galleryImage: ProductImage[] } };
};

export type WishList = { id: string; name: string; entries?: WishListEntry[] };
export type WishLists = { limit: number; data: WishList[]; total: number };

/** `delivery_codes` is empty if there is no delivery to the postal code. */
export type DeliveryCodes = {
  delivery_codes: { postal_code: { id: string; state_code: string; country_code: string } }[];
};

/** The page that the shopper must visit to complete the payment. */
export type PaymentRedirect = {
  type: string;
  paymentMethodType?: string;
  url?: string;
  /** For cards: the form data that opens the page of the shopper's bank. */
  data?: { MD?: string; PaReq?: string; TermUrl?: string };
};

export type PaymentReply = {
  /** For example "Authorised", "Refused" or "RedirectShopper". */
  resultCode: string;
  action?: PaymentRedirect;
  refusalReason?: string;
  pspReference?: string;
  merchantReference?: string;
  amount?: { currency: string; value: number };
  additionalData?: Record<string, string>;
};

/**
 * The reply if there is too little stock for a reservation. It contains the remaining quantity of each affected
 * product.
 */
export type ReservationShortage = {
  errors: {
    error: { ErrorCode: string };
    items: { errorItem: { Id: string; AvailableQty: number } }[];
  }[];
};

/** An order in the member's list of orders. */
export type PurchaseSummary = {
  code: string;
  /** "YYYY-MM-DDTHH:mm:ss", with or without a time zone. */
  placed: string;
  /** "error" if the order has no details. */
  Status: string;
  ExtnShippedDate?: string;
  entries: { quantity: number; product: WishListEntry['product'] }[];
};

export type PurchasePages = {
  currentPage: number;
  totalPages: number;
  /** There is one record for each page of the list. */
  pages?: { FromOrderHeaderKey: string; ToOrderHeaderKey: string }[];
};

export type PurchaseList = { orders: PurchaseSummary[]; pagination?: PurchasePages };

type Line = OrderLine & {
  status?: string;
  product: OrderLine['product'] & Pick<WishListEntry['product'], 'galleryImageList' | 'baseOptions'>;
};
type Group = Omit<OrderLineGroup, 'orderLineDetails'> & { orderLineDetails: Line[] };

/** `orderGrandTotalPriceValue` includes the delivery cost and the discounts. */
export type PurchaseDetails = Pick<
  OrderDetails,
  | 'code'
  /** For example "Delivered" or "Cancelled". Unlike in other editions, "Cancelled" has two l. */
  | 'orderStatus'
  | 'numberOfItems'
  | 'currencyIso'
  | 'orderGrandTotalPriceValue'
  | 'orderShippingTotalPriceValue'
  | 'shippingAddress'
  | 'shipViaDescription'
  | 'estimatedDeliveryDate'
> & {
  /** The delivery cost minus the discounts. The grand total minus this value is the price of the products. */
  orderHeaderTotalPriceValue: number;
  HeaderCharges: {
    ChargeCategory: 'OrderDiscount' | 'ShippingCharge';
    ChargeAmount: string;
    ExtnCouponID?: string;
    ExtnPromotionMessage?: string;
  }[];
  billingInfo: { PaymentType: string }[];
  /** The tracking number of the parcel. */
  SearchCriteria1?: string;
  CustomerEMailID: string;
  ExtnDeliveredDate?: string;
  processingGroup?: { processingGroup: Group[] };
  shippingGroup?: { shippingGroupData: Group[] };
  returnGroup?: { returnGroupData: Group[] };
  cancelledGroup?: { cancelledGroupData: Group[] };
};
