import type { Purchase } from './cart';

/** A placed order, as the checkout and the confirmation read it. */
export type Order = Purchase & {
  allocatedOrderNumber: string;
  /** "card", "paypal", "giftcard" ... */
  paymentMethod: string;
  amaPaymentInfo?: { payment_instrument_id: string };
};

/** An order as the checkout hands it on. One that exists but cannot be read is known by its code. */
export type PlacedOrder = Pick<Order, 'code'> &
  Partial<Order> & {
    /** In words. */
    estimatedDeliveryDate?: string;
    /** What India's payment provider said, such as "Authorised" or "Pending". */
    paymentResponse?: string;
  };

/** One row of the purchase history: ordered online, or bought in a store and booked on the account. */
export type OrderListEntry = {
  orderId: string;
  guid: string;
  status: string;
  channel: 'Online' | 'Store';
  /** "YYYY-MM-DDTHH:mm:ssZ" */
  purchaseDate: string;
  currencyIso: string;
  Total: number;
  totalNoOfItems: number;
  /** The rest only for purchases in a store. */
  subTotal?: number;
  totalDiscount?: number;
  store?: { code: string; name: string };
  entries?: StoreOrderLine[];
};

export type StoreOrderLine = {
  /** "RETOUR" marks what was brought back. */
  status: string;
  imageURL: string;
  productName: string;
  productCode: string;
  skuCode: string;
  color: string;
  size: string;
  orderedQuantity: number;
  lineTotal: number;
};

export type OrderList = {
  orders: OrderListEntry[];
  pagination: { currentPage: number; pageSize: number; totalPages: number; totalResults: number };
};

export type OrderLine = {
  skuCode: string;
  /** "PGC" and "EGC" for gift cards. */
  styleName: string;
  imageUrl: string;
  productUrl: string;
  productClass?: string;
  priceValue: number;
  priceFormattedValue: string;
  basePriceValue: number;
  basePriceFormattedValue: string;
  subTotalPriceValue: number;
  subTotalPriceFormattedValue: string;
  skuColor: string;
  skuSize: string;
  quantity: number;
  freeGift: boolean;
  orderLineStatus: string;
  preOrder: boolean;
  backOrder: boolean;
  /** "ASN": it is still on its way to the warehouse. */
  supplyType: string;
  isBopis: boolean;
  estimatedShipDate?: string;
  product: { code: string; name: string };
};

export type OrderLineGroup = {
  orderLineDetails: OrderLine[];
  /** "M/DD/YY HH:mm PDT" */
  groupDate: string;
  trackingUrl?: string;
  orderReturnType?: 'Exchange' | 'Happy Return' | 'Online Return' | 'Store Return';
  pendingReturn?: boolean;
  /** What comes back for these. */
  refundTotal?: number | string;
};

type PickupContact = { name: string; email: string; phone: string };

export type OrderDetails = {
  code: string;
  /** "Canceled", with one l. */
  orderStatus: string;
  numberOfItems: number;
  currencyIso: string;
  orderSubTotalValue: number;
  orderDiscountTotalPriceValue: number;
  orderShippingTotalPriceValue: number;
  giftWrapAmountValue: number;
  donationAmountValue: number;
  orderTaxTotalValue: number;
  orderGrandTotalPriceValue: number;
  shippingAddress?: {
    companyName?: string;
    firstName?: string;
    lastName?: string;
    addressLine1?: string;
    addressLine2?: string;
    town?: string;
    region?: string;
    postalCode?: string;
    phone?: string;
    email?: string;
  };
  storeAddress?: {
    displayName: string;
    addressLine1: string;
    addressLine2: string;
    town: string;
    region: string;
    postalCode: string;
    phone: string;
    typeOfPickup: 'Curbside' | 'In-Store';
  };
  pickupInfo?: PickupContact;
  alternatePickupInfo?: PickupContact;
  shipViaDescription?: string;
  estimatedDeliveryDate?: string;
  billingInfo: { paymentOption: string; cardCardType?: string; cardAccountNumber?: string; userId?: string }[];
  afterpayOrderId?: string;
  transactionGroup: { transactionDetailData: { transactionType: string; transactionAmountValue: number }[] };
  returnLink?: string;
  /** "Return complete", or that it is on its way. */
  returnStatus?: string;
  enableCancellation: boolean;
  eGiftCardOrder: boolean;
  eGiftCardRecipientName?: string;
  readyForPickupGroup?: { readyForPickupData: OrderLineGroup[] };
  processingGroup?: { processingGroupData: OrderLineGroup[] };
  shippingGroup?: { shippingGroupData: OrderLineGroup[] };
  pickedupGroup?: { pickedupGroupData: OrderLineGroup[] };
  returnGroup?: { returnGroupData: OrderLineGroup[] };
  cancelledGroup?: { cancelledGroupData: OrderLineGroup[] };
};

export type CancelReply = { canceled: boolean; errorCode?: string };

export type StorePurchaseLine = {
  pc9: string;
  name: string;
  image_url: string;
  product_url: string;
  color: string;
  size: string;
  quantity: string;
  regular_sales_unit_price: string;
  return_date?: string;
};

/** What was bought at a till. Amounts are decimal texts. */
export type StorePurchase = {
  unique_transaction_id: string;
  order_date: string;
  order_total_amount: string;
  tax_amount: string;
  discount_amount: string;
  sales_line_items: StorePurchaseLine[];
  return_line_items: StorePurchaseLine[];
  billing_info: { payment_card_type: string; payment_card_last_4_digit: string }[];
  store_info: { code: string; name: string; addr_line_1: string; city: string; state: string; zip: string };
};

export type StorePurchaseList = { email_id: string; purchase_history: StorePurchase[] };
