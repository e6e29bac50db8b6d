import { isVka } from '@/env';
import type { VellsErrorType } from './types';

const getErrorPagePath = (name: string) => `/documentation/error/v1/errors/${name}`;

/**
 * The back ends name an error in two ways: by the path of the page that explains it (the host may change), or by the
 * name of the exception.
 */
export const APIErrorKey = {
  DuplicateUsername: getErrorPagePath('login-already-in-use'),
  InvalidHybrisTokenRemote: getErrorPagePath('unauthorized'),
  PasswordMismatch: getErrorPagePath('update-password'),
  DuplicateAddressName: getErrorPagePath('address-id-already-in-use'),
  QuantityUnavailable: 'ProductItemNotAvailableException',
  InvalidAccessToken: 'InvalidAccessTokenException',
  InvalidAuthorizationHeader: 'InvalidAuthorizationHeaderException',
} as const;

/** Fields of an error reply. They usually contain text, but sometimes an object. */
export type ErrorFields = {
  errorDescription?: unknown;
  errorType?: unknown;
  errorReason?: unknown;
  errorMessage?: unknown;
  errorCode?: unknown;
  requestUrl?: string;
};

const toText = (value: unknown) => (typeof value === 'string' ? value : '');

/** The rules for replies with status 400. The first rule whose `isTrue` is true decides the error type. */
export function get400ErrorMap(fields: ErrorFields): { isTrue: boolean; errorType: VellsErrorType }[] {
  const description = toText(fields.errorDescription);
  const type = toText(fields.errorType).replace(/^https?:\/\/[^/]+/, '');
  const reason = toText(fields.errorReason);
  const message = toText(fields.errorMessage);
  const url = toText(fields.requestUrl);

  const hasType = (...types: string[]) => types.includes(type);
  const hasMessage = (...messages: string[]) => messages.includes(message);
  const isCartError = hasType('CartError');

  const rules: [boolean, VellsErrorType][] = [
    [message.includes('existingPassword'), 'UnusedPassword'],
    [
      description === 'The user name or password is incorrect.' ||
        (message.startsWith('Duplicate Loyalty ID') && hasType('Error')),
      'InvalidUsernamePassword',
    ],
    [description === 'User is disabled', 'DisabledAccount'],
    [
      description.startsWith('Invalid refresh token') ||
        hasType(
          APIErrorKey.InvalidHybrisTokenRemote,
          APIErrorKey.InvalidAccessToken,
          APIErrorKey.InvalidAuthorizationHeader,
          'InvalidTokenError',
        ),
      'InvalidHybrisTokenRemote',
    ],
    [hasType('TokenInvalidatedError'), 'InvalidResetLink'],
    [hasType('DuplicateUidError', APIErrorKey.DuplicateUsername), 'DuplicateUsername'],
    [hasType('ExistingPasswordError'), 'ExistingPassword'],
    [isCartError && reason === 'notFound', 'CartNotFound'],
    [hasType('InsufficientStockError') || fields.errorCode === 'EXTNInvRes', 'OutOfStock'],
    [isCartError && message.startsWith('Cart is not anonymous'), 'InvalidAnonymousCart'],
    [hasType('UnknownIdentifierError'), 'InvalidIdentifier'],
    [hasMessage('coupon.already.redeemed'), 'RedeemedPromoCode'],
    [hasMessage('coupon.not.active.expired'), 'ExpiredPromoCode'],
    [hasType('PasswordMismatchError', APIErrorKey.PasswordMismatch), 'PasswordMismatch'],
    [hasType('PasswordPolicyViolationError'), 'PasswordPolicyViolation'],
    [hasType('ValidationError') && hasMessage('register.email.invalid'), 'RegistrationInvalidUsername'],
    [hasType('CartAddressError'), 'CartAddressInvalid'],
    [hasType(APIErrorKey.DuplicateAddressName), 'DuplicateAddressName'],
    [hasType(APIErrorKey.QuantityUnavailable), 'QuantityUnavailable'],
    [hasType('vuv.vkco.giftcard.facades.exception.GiftCardException'), 'GiftCardInvalid'],
    [hasType('vuv.vkco.giftcard.facades.exception.GiftCardInvalidBalanceException'), 'GiftCardInvalidBalance'],
    [type.includes('giftcard'), 'GiftCardOtherException'],
    [hasMessage('coupon.not.applied.stacking', 'coupon.not.stackable.autofire'), 'StackingPromoCode'],
    [hasMessage('coupon.not.applied.removed', 'coupon.applied.other.removed'), 'CartNoLongerQualifiesForPromo'],
    [hasMessage('coupon.invalid.code.provided'), isVka ? 'InvalidPromo' : 'InvalidPromoCode'],
    [message.includes('coupon'), 'Unexpected'],
    [hasMessage('Invalid card number format'), 'FlexInvalidCardNumberFormat'],
    [
      hasMessage('Invalid expiry year format') ||
        (reason === 'TOKENIZATION_ERROR' && message.startsWith('Token not created as the card is expired')),
      'FlexCardExpired',
    ],
    [url.includes('checkout/payment/braintree/place-order'), 'VenmoPaymentIssue'],
    [url.includes('/favorites/') && hasMessage('MaxQuantityExceeded'), 'MaximumFavorites'],
  ];
  return rules.map(([isTrue, errorType]) => ({ isTrue, errorType }));
}
