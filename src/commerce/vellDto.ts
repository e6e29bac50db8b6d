/** Values that the back ends send and expect. */
export const VellDTO = {
  /** The `styleName` of electronic and physical gift cards in an order. */
  GiftCardType: { EGC: 'EGC', PGC: 'PGC' },
  AdyenHostedPaymentPageStatus: { SUCCESS: 'SUCCESS', INVALID_CART: 'INVALID_CART', ERROR: 'ERROR' },
  AdyenHostedPaymentPagePaymentDetailsStatus: {
    RECEIVED: 'RECEIVED',
    AUTHORISED: 'AUTHORISED',
    REFUSED: 'REFUSED',
    CANCELLED: 'CANCELLED',
    ERROR: 'ERROR',
  },
  AdyenStatus: {
    SUCCESS: 'SUCCESS',
    PAYMENTFAILED: 'PAYMENTFAILED',
    INVALID_CART: 'INVALID_CART',
    IDENTIFYSHOPPER: 'IDENTIFYSHOPPER',
    CHALLENGESHOPPER: 'CHALLENGESHOPPER',
    REDIRECTSHOPPER: 'REDIRECTSHOPPER',
  },
  AdyenErrorCode: {
    TRANSACTION_NOT_PERMITTED: 'TRANSACTION_NOT_PERMITTED',
    CVC_DECLINED: 'CVC_DECLINED',
    RESTRICTED_CARD: 'RESTRICTED_CARD',
    PAYMENT_DETAIL_NOT_FOUND: 'PAYMENT_DETAIL_NOT_FOUND',
    DEFAULT: 'DEFAULT',
  },
  /** How India's shop reserves stock. As in a TypeScript enum, the numbers map back to the names. */
  ReservationType: {
    NO_RESERVATION: 0,
    EPOCH_RESERVATION: 1,
    AM_RESERVATION: 2,
    0: 'NO_RESERVATION',
    1: 'EPOCH_RESERVATION',
    2: 'AM_RESERVATION',
  },
  /** The misspelling is intentional: the back end uses it. */
  ProductSizeType: { ONE_DIMENSIONAL: 'ONE_DIMENTIONAL', TWO_DIMENSIONAL: 'TWO_DIMENTIONAL' },
} as const;
