import type { Availability } from '@/commerce/availability';
import type { RequestDetails } from '@/commerce/reservationReply';
import type { Reservation } from '@/commerce/reservations';
import type { FlexCard } from '@/data/cardPayment';
import type { AdyenCardInfo } from '@/data/vke/adyen';
import type { Cart, DeliveryMode, EntryInventory } from '@/records/cart';
import type { Product, SwatchData } from '@/records/product';
import type { CustomActionRules } from '../scheme/custom';
import type { RequestNames, SliceRecord } from '../scheme/record';
import { sliceActions, sliceReducer } from '../scheme/slice';
import { storePrefixes } from './prefixes';

export type ReservationDetails = Reservation & {
  allocatedOrderNumber?: string;
  /**
   * When the reservation expires. Missing if nothing is reserved, or if the shop does not say how long it keeps the
   * products.
   */
  expiredAt?: number;
  isAllAllocated?: boolean;
  show2Day?: boolean;
  requestDetails?: RequestDetails;
};

export type CartData = Partial<Cart & ReservationDetails> & {
  physicalGCDetails?: Product;
  physicalGCSwatches?: SwatchData;
  eGiftCardSwatches?: SwatchData;
  eGiftCardDetailsPc9?: Product;
};

/** Choices for payment and delivery. The slice's `init` removes them all. */
export type CartFields = {
  /** One of `PaymentMode`, or the name that India's back end uses. */
  paymentMode?: string;
  newCCInfo?: FlexCard;
  adyenCardInfo?: AdyenCardInfo;
  /** A saved account, or the `nonce` of an approval that was just given. */
  venmoInfo?: { user?: string; paymentId?: string; nonce?: string };
  paypalToken?: string;
  paypalExpress?: boolean;
  applePayScreen?: boolean;
  reservationDetails?: ReservationDetails;
  deliveryModes?: DeliveryMode[];
  /** The number of entries, for the badge on the bag's icon. */
  miniCart?: number;
  cartInventory?: EntryInventory['entryInventory'];
  multiAvailability?: Availability[];
  /** The result of Europe's stock check. The Americas use `multiAvailability`. */
  availabilities?: Availability[];
  /** The misspelt name is kept, because other code uses it. */
  availablityUpdatedAt?: number;
};

const sharedRequestNames = {
  fetchCart: 'FETCH_CART',
  mergeCart: 'MERGE_CART',
  addCartItem: 'ADD_CART_ITEM',
  addAndSetShippingAddress: 'ADD_AND_SET_SHIPPING_ADDRESS',
  removeCartItem: 'REMOVE_CART_ITEM',
  changeCartItemQty: 'CHANGE_CART_ITEM_QTY',
  setShippingAddress: 'SET_SHIPPING_ADDRESS',
  setShippingMethod: 'SET_SHIPPING_METHOD',
  setBillingAddress: 'SET_BILLING_ADDRESS',
  addVoucher: 'ADD_VOUCHER',
  getVouchers: 'GET_VOUCHERS',
  removeVoucher: 'REMOVE_VOUCHERS',
  setDeliveryMode: 'SET_DELIVERY_MODE',
  setNewPaymentInfo: 'SET_NEW_PAYMENT_INFO',
  setSavedPaymentInfo: 'SET_SAVED_PAYMENT_INFO',
  startPaypalFlow: 'START_PAYPAL_FLOW',
  placeApplePayOrder: 'PLACE_APPLE_PAY_ORDER',
  placePaypalOrder: 'PLACE_PAYPAL_ORDER',
  availabilityCheck: 'AVAILABILITY_CHECK',
  reserveItems: 'RESERVE_ITEMS',
  placeGooglePayOrder: 'PLACE_GOOGLE_PAY_ORDER',
} as const;

export const cartRequestNames = {
  ...sharedRequestNames,
  changeCartItems: 'CHANGE_CART_ITEMS',
  placeExpressOrder: 'PLACE_EXPRESS_ORDER',
  placeFlexOrder: 'PLACE_FLEX_ORDER',
  placeVenmoOrder: 'PLACE_VENMO_ORDER',
  updateToDelivery: 'UPDATE_TO_DELIVERY',
  markDeliveryBopisOnly: 'MARK_DELIVERY_BOPIS_ONLY',
  pickupInfo: 'PICKUP_INFO',
  applyGiftCard: 'APPLY_GIFT_CARD',
  removeGiftCard: 'REMOVE_GIFT_CARD',
  placeGiftCardOrder: 'PLACE_GIFT_CARD_ORDER',
  checkGiftCardBalance: 'CHECK_GIFT_CARD_BALANCE',
  handlePaypalResponse: 'HANDLE_PAYPAL_RESPONSE',
  afterPayCapturePayment: 'AFTERPAY_CAPTURE_PAYMENT',
  giftCardDetails: 'GIFT_CARD_DETAILS',
  physicalGiftCardSwatches: 'PHYSICAL_GIFT_CARD_SWATCHES',
  eGiftCardSwatches: 'E_GIFT_CARD_SWATCHES',
  eGiftCardDetailPc9: 'E_GIFT_CARD_DETAILS_WTIH_PC9',
  addGiftWrapAndMessage: 'ADD_GIFT_WRAP_AND_MESSAGE',
  updateRemoveGiftWrapAndMessage: 'UPDATE_REMOVE_GIFT_WRAP_AND_MESSAGE',
  addPersonalInformation: 'ADD_PERSONAL_INFORMATION',
  updateGCDetailsInCart: 'UPDATE_GC_DETAILS_IN_CART',
} as const;

export const europeanCartRequestNames = { ...sharedRequestNames, placeAdyenOrder: 'PLACE_ADYEN_ORDER' } as const;

type CartCustomActionRules = CustomActionRules<SliceRecord<CartData> & CartFields>;

export const sharedCustomActions = {
  selectPaymentMode: { type: 'SELECT_PAYMENT_MODE', field: 'paymentMode' },
  setReservationDetails: { type: 'SET_RESERVATION_DETAILS', field: 'reservationDetails' },
  setMiniCart: { type: 'SET_MINI_CART', field: 'miniCart' },
  setDeliveryModes: { type: 'SET_DELIVERY_MODES', field: 'deliveryModes' },
} as const satisfies CartCustomActionRules;

export const adyenCustomActions = {
  setAdyenCardInfo: { type: 'SET_ADYEN_CARD_INFO', field: 'adyenCardInfo' },
} as const satisfies CartCustomActionRules;

export const europeanCustomActions = {
  setAvailabilities: {
    type: 'SET_AVAILABILITIES',
    change: (_cart, availabilities: Availability[]) => ({ availabilities, availablityUpdatedAt: Date.now() }),
  },
} as const satisfies CartCustomActionRules;

export const americanCustomActions = {
  setFlexCCInfo: { type: 'SET_FLEX_CC_INFO', field: 'newCCInfo' },
  setPaypalToken: { type: 'SET_PAYPAL_TOKEN', field: 'paypalToken' },
  setApplePayScreen: { type: 'SET_APPLE_PAY_SCREEN', field: 'applePayScreen' },
  setPaypalExpress: { type: 'SET_PAYPAL_EXPRESS', field: 'paypalExpress' },
  setMultiAvailability: {
    type: 'SET_MULTI_AVAILABILITY',
    change: (_cart, multiAvailability: Availability[]) => ({ multiAvailability, availablityUpdatedAt: Date.now() }),
  },
  setCartInventory: { type: 'SET_CART_INVENTORY', field: 'cartInventory' },
  setVenmoInfo: { type: 'SET_VENMO_INFO', field: 'venmoInfo' },
} as const satisfies CartCustomActionRules;

const sharedDefinition = { prefix: storePrefixes.cart, data: {} as CartData };

export const cartActionCreators = sliceActions({
  ...sharedDefinition,
  requestNames: {
    ...cartRequestNames,
    ...europeanCartRequestNames,
    // India's cart stores no status for these two requests.
    createOrder: 'CREATE_ORDER',
    updateReservationInfo: 'UPDATE_RESERVATION_INFO',
  },
  fields: {} as CartFields,
  customActions: { ...sharedCustomActions, ...americanCustomActions, ...europeanCustomActions, ...adyenCustomActions },
});

/**
 * Creates the cart's reducer for an edition. It stores the fields of that edition's checkout, and ignores actions for
 * other fields.
 */
export const cartReducerFactory = <Names extends RequestNames>(edition: {
  requestNames: Names;
  fields: CartFields;
  customActions: CartCustomActionRules;
}) => sliceReducer({ ...sharedDefinition, ...edition });
