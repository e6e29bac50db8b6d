import { type TextKey, trKeys } from '@/i18n';

const { Error: texts, ProductDisplay } = trKeys;

/** All error types, each with its message for the shopper. */
export const uiMessageKey = {
  CartAddressInvalid: texts.CART_ADDRESS_ERROR,
  SiteForbidden: texts.SITE_FORBIDDEN,
  CartNotFound: texts.CART_NOT_FOUND,
  /** The bag's price or delivery address has changed since the shopper last saw it. */
  BagChanged: texts.BAG_CHANGED,
  DisabledAccount: texts.ACCOUNT_DISABLED,
  DuplicateUsername: texts.DUPLICATE_USERNAME,
  FlexInvalidCardNumberFormat: texts.FLEX_INVALID_CARD_NUMBER_FORMAT,
  FlexCardExpired: texts.FLEX_CARD_EXPIRED,
  FlexUnknown: texts.FLEX_UNKNOWN,
  CartNoLongerQualifiesForPromo: texts.PROMO_CART_NO_LONGER_QUALIFIES,
  InvalidPromo: texts.INVALID_PROMO,
  /**
   * This text is a complete sentence. `INVALID_PROMO_CODE` is not, because the bag's code field puts the code in front
   * of it.
   */
  InvalidPromoCode: texts.INVALID_PROMO,
  StackingPromoCode: texts.STACKING_PROMO_CODE,
  InvalidRequestBody: texts.INVALID_REQUEST_BODY,
  InvalidSmartyStreetAddress: texts.INVALID_ADDRESS,
  InvalidIdentifier: texts.UNEXPECTED,
  RedeemedPromoCode: texts.REDEEMED_PROMO_CODE,
  ExistingPassword: texts.EXISTING_PASSWORD,
  ExpiredPromoCode: texts.EXPIRED_PROMO_CODE,
  InvalidHybrisTokenLocal: texts.INVALID_HYBRIS_TOKEN,
  InvalidResponsysTokenLocal: texts.INVALID_RESPONSYS_TOKEN,
  InvalidHybrisTokenRemote: texts.INVALID_HYBRIS_TOKEN,
  InvalidResetLink: texts.INVALID_RESET_LINK,
  InvalidUsernamePassword: texts.INVALID_USERNAME_PASSWORD,
  NetworkErrorNoReport: texts.NETWORK_ERROR,
  NetworkError: texts.NETWORK_ERROR,
  /** The app requested a change, but cannot find out whether it was made. */
  OutcomeUnknown: texts.OUTCOME_UNKNOWN,
  OutOfStock: texts.OUT_OF_STOCK,
  OutOfStockGWP: texts.OUT_OF_STOCK_GWP,
  OMSOutOfStock: texts.OUT_OF_STOCK,
  OverThresholdValue: texts.OVER_THRESHOLD_VALUE,
  PasswordMismatch: texts.PASSWORD_INCORRECT,
  PasswordPolicyViolation: texts.PASSWORD_POLICY_VIOLATION,
  RegistrationInvalidUsername: texts.REGISTRATION_INVALID_USERNAME,
  ReservationFailed: texts.RESERVATION_FAILED,
  Unexpected: texts.UNEXPECTED,
  UnhandledErrorResponse: texts.UNEXPECTED,
  UnknownBody: texts.UNEXPECTED,
  UserCancelledLogin: texts.USER_CANCELLED_LOGIN,
  ApplePayUnavailable: texts.APPLE_PAY_UNAVAILABLE,
  UnverifiedAddress: texts.UNVERIFIED,
  VenmoPaymentIssue: texts.VENMO_PAYMENT_ERROR,
  GiftCardInvalid: texts.ENTER_VALID_GIFT_CARD_DETAILS,
  GiftCardInvalidBalance: texts.INVALID_GIFT_CARD_BALANCE,
  GiftCardOtherException: texts.OTHER_GIFT_CARD_EXCEPTION,
  RejectedPostalCode: texts.REJECTED_POSTAL_CODE,
  GooglePayUnavailable: texts.GOOGLE_PAY_UNAVAILABLE,
  GooglePayInvalidShipping: texts.GOOGLE_PAY_INVALID_SHIPPING,
  InvalidAnonymousCart: texts.UNEXPECTED,
  RequestTimeout: texts.NETWORK_ERROR,
  GiftCardMaximumQuantityReached: texts.GIFT_CARD_MAX_QUANTITY_ERROR,
  ResponseWithErrorCodes: texts.UNEXPECTED,
  AccountWasCreated: texts.ACCOUNT_WAS_CREATED,
  PleaseTryAgain: texts.ERROR_CHANGE_PASSWORD,
  ExpiredRefreshToken: texts.EXPIRED_REFRESH_TOKEN,
  PaymentFailed: texts.PAYMENTFAILED,
  PaymentUnsettled: texts.PAYMENT_UNSETTLED,
  TransactionCancelled: texts.TRANSACTION_CANCELLED,
  UnusedPassword: texts.UNUSED_PASSWORD,
  DuplicateAddressName: texts.DUPLICATE_ADDRESS_NAME,
  QuantityUnavailable: ProductDisplay.QTY_UNAVAILABLE_ERROR,
  InvalidAccessToken: texts.INVALID_HYBRIS_TOKEN,
  InvalidAuthorizationHeader: texts.INVALID_HYBRIS_TOKEN,
  MaximumFavorites: texts.FAVORITES_MAX_QTY,
  InvalidBenefit: texts.INVALID_BENEFIT,
} satisfies Record<string, TextKey>;

export type VellsErrorType = keyof typeof uiMessageKey;

/** Maps each name to itself, for code such as `VellsErrorType.OutOfStock`. */
export const VellsErrorType = Object.fromEntries(Object.keys(uiMessageKey).map((name) => [name, name])) as {
  readonly [Name in VellsErrorType]: Name;
};

export {
  VellsErrorType as CommonErrorType,
  VellsErrorType as MerakErrorType,
  VellsErrorType as VKAErrorType,
  VellsErrorType as VKEErrorType,
};

export const HttpClientErrorCodes = {
  /** The code of a request that timed out. */
  RequestTimeout: 'ECONNABORTED',
  /** The reason that screens give when they cancel a request. It becomes the message of the error. */
  RequestCancelled: 'RequestCancelled',
} as const;
