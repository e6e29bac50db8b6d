import type { CartProduct } from './cart';
import type { OrderDetails, OrderLine, OrderLineGroup } from './order';
import type { ProductImage } from './product';

/** What only India's services send. */

export type WishListEntry = {
  id: string;
  /** The product's code. */
  productId: string;
  quantity: number;
  product: CartProduct & { galleryImageList: { galleryImage: ProductImage[] } };
};

export type WishList = { id: string; name: string; entries?: WishListEntry[] };
export type WishLists = { limit: number; data: WishList[]; total: number };

/** Empty where nobody delivers to. */
export type DeliveryCodes = {
  delivery_codes: { postal_code: { id: string; state_code: string; country_code: string } }[];
};

/** Where the shopper has to go before a payment is through. */
export type PaymentRedirect = {
  type: string;
  paymentMethodType?: string;
  url?: string;
  /** For a card, the form that takes the shopper to its bank. */
  data?: { MD?: string; PaReq?: string; TermUrl?: string };
};

export type PaymentReply = {
  /** "Authorised", "Refused", "RedirectShopper" ... */
  resultCode: string;
  action?: PaymentRedirect;
  refusalReason?: string;
  pspReference?: string;
  merchantReference?: string;
  amount?: { currency: string; value: number };
  additionalData?: Record<string, string>;
};

/** Why nothing could be set aside: what is left of each product that there is too little of. */
export type EpochShortage = {
  errors: {
    error: { ErrorCode: string };
    items: { errorItem: { Id: string; AvailableQty: number } }[];
  }[];
};

/** An order in the member's list. */
export type PurchaseSummary = {
  code: string;
  /** "YYYY-MM-DDTHH:mm:ss", with or without a time zone. */
  placed: string;
  /** "error" for one that has no details. */
  Status: string;
  ExtnShippedDate?: string;
  entries: { quantity: number; product: WishListEntry['product'] }[];
};

export type PurchasePages = {
  currentPage: number;
  totalPages: number;
  /** By page. */
  pages?: { FromOrderHeaderKey: string; ToOrderHeaderKey: string }[];
};

export type PurchaseList = { orders: PurchaseSummary[]; pagination?: PurchasePages };

type Line = OrderLine & {
  status?: string;
  product: OrderLine['product'] & Pick<WishListEntry['product'], 'galleryImageList' | 'baseOptions'>;
};
type Group = Omit<OrderLineGroup, 'orderLineDetails'> & { orderLineDetails: Line[] };

/** The amounts of a price are those of the order's header, charges and discounts included. */
export type PurchaseDetails = Pick<
  OrderDetails,
  | 'code'
  /** "Cancelled" with two l, "Delivered" ... */
  | 'orderStatus'
  | 'numberOfItems'
  | 'currencyIso'
  | 'orderGrandTotalPriceValue'
  | 'orderShippingTotalPriceValue'
  | 'shippingAddress'
  | 'shipViaDescription'
  | 'estimatedDeliveryDate'
> & {
  /** What the header adds to the price of the goods. */
  orderHeaderTotalPriceValue: number;
  HeaderCharges: {
    ChargeCategory: 'OrderDiscount' | 'ShippingCharge';
    ChargeAmount: string;
    ExtnCouponID?: string;
    ExtnPromotionMessage?: string;
  }[];
  billingInfo: { PaymentType: string }[];
  /** The parcel's number. */
  SearchCriteria1?: string;
  CustomerEMailID: string;
  ExtnDeliveredDate?: string;
  processingGroup?: { processingGroup: Group[] };
  shippingGroup?: { shippingGroupData: Group[] };
  returnGroup?: { returnGroupData: Group[] };
  cancelledGroup?: { cancelledGroupData: Group[] };
};
