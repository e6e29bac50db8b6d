import type { Purchase } from './cart';

/** A placed order, as the checkout and the order confirmation use it. */
export type Order = Purchase & {
  allocatedOrderNumber: string;
  /** For example "card", "paypal" or "giftcard". */
  paymentMethod: string;
  amaPaymentInfo?: { payment_instrument_id: string };
};

/** The result of the checkout. If the order exists but cannot be fetched, only its code is known. */
export type PlacedOrder = Pick<Order, 'code'> &
  Partial<Order> & {
    /** A date for display, such as "Friday, March 5th". */
    estimatedDeliveryDate?: string;
    /** The result of India's payment provider, such as "Authorised" or "Pending". */
    paymentResponse?: string;
  };

/** An entry of the purchase history: an online order, or a purchase in a store that was added to the account. */
export type OrderListEntry = {
  orderId: string;
  guid: string;
  status: string;
  channel: 'Online' | 'Store';
  /** Format: "YYYY-MM-DDTHH:mm:ssZ" */
  purchaseDate: string;
  currencyIso: string;
  Total: number;
  totalNoOfItems: number;
  /** The following fields only exist for purchases in a store. */
  subTotal?: number;
  totalDiscount?: number;
  store?: { code: string; name: string };
  entries?: StoreOrderLine[];
};

export type StoreOrderLine = {
  /** "RETOUR" marks a returned product. */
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
  /** "PGC" for physical gift cards, and "EGC" for e-gift cards. */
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
  /** "ASN" means that the product is still on its way to the warehouse. */
  supplyType: string;
  isBopis: boolean;
  estimatedShipDate?: string;
  product: { code: string; name: string };
};

export type OrderLineGroup = {
  orderLineDetails: OrderLine[];
  /** Format: "M/DD/YY HH:mm PDT" */
  groupDate: string;
  trackingUrl?: string;
  orderReturnType?: 'Exchange' | 'Happy Return' | 'Online Return' | 'Store Return';
  pendingReturn?: boolean;
  /** The refund for these lines. */
  refundTotal?: number | string;
};

type PickupContact = { name: string; email: string; phone: string };

export type OrderDetails = {
  code: string;
  /** For example "Canceled", with one l. */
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
  /** "Return complete", or another text while the return is in progress. */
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

/** A purchase in a store. Amounts are decimal numbers as text. */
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
