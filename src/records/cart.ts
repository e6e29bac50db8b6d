import type { Address } from './address';
import type { Money } from './money';
import type { PaymentInfo } from './payment';
import type { Product, ProductImage, Stock, Swatch } from './product';
import type { Store } from './store';

/** A promotion, in the bag or in the promotion carousel. */
export type Promotion = {
  code: string;
  title: string;
  description: string;
  promoDetails?: string;
  promoCouponCode?: string;
  showInCartPromoCarousel: boolean;
  /** True if the promotion only reduces the delivery cost. */
  shippingOnly: boolean;
  priority?: number;
};

export type AppliedPromotion = {
  promotion: Promotion;
  description: string;
  voucherCodes: string[];
  consumedEntries: { orderEntryNumber: number; quantity: number; adjustedUnitPrice: number }[];
};

export type AppliedVoucher = {
  code: string;
  voucherCode: string;
  voucherType: 'PROMOTION' | 'LOYALTY';
  promoCouponCode: string;
  coupon_item_id?: string;
  appliedValue: Money;
};

export type DeliveryMode = {
  code: string;
  name: string;
  description: string;
  deliveryCost: Money;
  omsShipCode: string;
  supportsSfs: boolean;
  /** Format: "YYYY-MM-DD" */
  estimatedDeliveryDate?: string;
  placeBeforeMessage?: string;
  eddCutoffTimeEnabled?: boolean;
  defaultCutoffDeliveryTime?: string;
};

export type DeliveryModeList = { deliveryModes: DeliveryMode[] };

export type EGiftCardDetails = { fromName: string; toName: string; message: string; recipientEmail: string };

export type GiftMessage = { fromName?: string; toName?: string; message?: string };

export type PickupPerson = {
  firstName: string;
  lastName: string;
  email: string;
  phoneNumber?: string;
  smsConsent?: boolean;
};

export type PickupDetails = {
  pickupPerson?: PickupPerson;
  alternativePickupPerson?: PickupPerson;
  curbside?: boolean;
};

/** A product in one size, with the details of its colour that the bag shows. */
export type CartProduct = Pick<
  Product,
  | 'name'
  | 'url'
  | 'colorName'
  | 'department'
  | 'itemType'
  | 'channels'
  | 'price'
  | 'promotionalBadge'
  | 'giftCardType'
  | 'maxOrderQuantity'
  | 'purchasable'
  | 'preOrder'
  | 'preOrderShipDate'
  | 'backOrder'
> & {
  /** The code of the product in this size. */
  code: string;
  /** The code of the product in this colour: 9 digits. */
  baseProduct: string;
  sku: string;
  altText: string;
  /** The code of the style, or "PhysicalGiftCard", "vellgiftcards" (e-gift cards) or "GIFTWRAP". */
  pdpGroupId: string;
  stock: Stock;
  images: ProductImage[];
  swatches: Pick<Swatch, 'code' | 'colorName'>[];
  swatchAvailabilities: { code: string }[];
  baseOptions: { variantType: 'PC9Product'; selected: { code: string; displaySizeDescription: string } }[];
  potentialPromotions: Promotion[];
};

export type CartEntry = {
  /** Gift wrap always has the number 995. */
  entryNumber: number;
  /** The number of the entry in the order management system. The first entry has the number 1. */
  lineNumber: number;
  quantity: number;
  product: CartProduct;
  basePrice: Money;
  /** The price of this entry, before the discounts that apply to the whole order. */
  totalPrice: Money;
  productDiscount?: Money;
  /** This entry's share of the discounts for the whole order. */
  orderDiscountShare?: number;
  deliveryMode?: { code: string; name?: string; estimatedDeliveryDate?: string };
  /** The store where the entry is picked up. Its `name` contains the store's id. */
  deliveryPointOfService?: Store;
  /** False for a free gift that the shopper has declined, otherwise true. */
  fulfilled: boolean;
  freeGift: boolean;
  extraInfo?: GiftMessage;
  egiftCardExtraInfo?: EGiftCardDetails;
};

/**
 * All fields are optional, because the cart may contain a gift card before the gift card service has returned its
 * details.
 */
export type GiftCardPayment = { number?: string; maskedNumber?: string; appliedAmount?: Money };

/** The fields that a cart and its order share. */
export type Purchase = {
  code: string;
  guid: string;
  allocatedOrderNumber?: string;
  entries: CartEntry[];
  totalItems: number;
  totalUnitCount: number;
  subTotal: Money;
  orderDiscounts: Money;
  productDiscounts: Money;
  totalDiscounts: Money;
  subTotalWithDiscounts: Money;
  deliveryCost?: Money;
  totalTax: Money;
  /** Without tax. */
  totalPrice: Money;
  totalPriceWithTax: Money;
  /** The amount that is left to pay after gift cards. Only present while a gift card is applied. */
  totalPriceWithTaxMinusGiftCard?: Money;
  additionalPaymentInfos?: GiftCardPayment[];
  appliedVouchers: AppliedVoucher[];
  appliedOrderPromotions: AppliedPromotion[];
  appliedProductPromotions: AppliedPromotion[];
  deliveryAddress?: Address;
  deliveryMode?: DeliveryMode;
  paymentInfo?: PaymentInfo;
  pickupInfo?: PickupDetails;
  deliveryOrderGroups: {
    entries: CartEntry[];
    quantity: number;
    totalPriceWithTax: Money & { product_total: number };
  }[];
  /** Only present if the bag contains nothing but e-gift cards. */
  hasGiftCardEntries?: 'EGIFTCARD_ONLY';
  hasGiftWrapEntry: boolean;
  store: string;
  site: string;
  calculated: true;
};

export type Cart = Purchase & {
  potentialOrderPromotions: { promotion: Promotion; description: string }[];
  potentialProductPromotions: { promotion: Promotion; description: string }[];
};

export type CartChangeResult = { entry: CartEntry; quantity: number; quantityAdded: number; statusCode: string };

export type EntryInventory = {
  entryInventory: { entryNumber: number; productCode: string; stockLevel: number; available: boolean }[];
};

export type AvailabilityReply = {
  availability: { availabilityDetails: { availabilityDetail: AvailabilityDetail[] } };
};

export type AvailabilityDetail = {
  itemName: string;
  facilityName: string;
  viewName: string;
  viewConfiguration: string;
  atcQuantity: number;
  dcGroupQuantity: number;
  atcStatus: 'In Stock' | 'Out of Stock';
  futureInventory: { totalInTransitQuantity: number };
};

/**
 * Says from where an order line is shipped. Each edition's order management system sends different fields of this
 * record.
 */
export type AllocationDetail = {
  allocationType?: 'PICKUP' | 'SHIPPING';
  /** "CS" means a store, and "DC" the distribution centre. */
  facilityType?: 'CS' | 'DC';
  originFacilityAliasID?: string;
  /** Format: "MM/DD/YY HH:mm Z" */
  committedDeliveryDate?: string;
  expirationDate?: string;
  reservationID?: string;
  committedShipDate?: string;
  shipNode?: string;
};

export type ReservationLine = {
  orderLineNumber: number;
  itemId: string;
  orderLineStatus: 'Allocated' | 'Sourced' | 'Unallocated';
  totalAllocatedQuantity: number;
  orderedQuantity?: number;
  availableQty?: number;
  shippingInfo?: { shipVia: string };
  /** "GWP" (gift with purchase) marks a free gift. */
  referenceFields?: { referenceField6: string };
  allocationDetails?: AllocationDetail | AllocationDetail[];
};

export type ReservationReply = {
  oms_response: {
    customerOrder: {
      orderLines?: { orderLine?: ReservationLine | ReservationLine[] };
      /** A message means that the reservation failed. */
      messages?: { message?: { severity: string; description: string }[] };
      show2Day?: boolean;
    };
  };
};
