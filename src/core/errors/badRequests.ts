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

  const typeIs = (...types: string[]) => types.includes(type);
  const messageIs = (...messages: string[]) => messages.includes(message);
  const isCartError = typeIs('CartError');

  const rules: [boolean, VellsErrorType][] = [
    [message.includes('existingPassword'), 'UnusedPassword'],
    [
      description === 'The user name or password is incorrect.' ||
        (message.startsWith('Duplicate Loyalty ID') && typeIs('Error')),
      'InvalidUsernamePassword',
    ],
    [description === 'User is disabled', 'DisabledAccount'],
    [
      description.startsWith('Invalid refresh token') ||
        typeIs(
          APIErrorKey.InvalidHybrisTokenRemote,
          APIErrorKey.InvalidAccessToken,
          APIErrorKey.InvalidAuthorizationHeader,
          'InvalidTokenError',
        ),
      'InvalidHybrisTokenRemote',
    ],
    [typeIs('TokenInvalidatedError'), 'InvalidResetLink'],
    [typeIs('DuplicateUidError', APIErrorKey.DuplicateUsername), 'DuplicateUsername'],
    [typeIs('ExistingPasswordError'), 'ExistingPassword'],
    [isCartError && reason === 'notFound', 'CartNotFound'],
    [typeIs('InsufficientStockError') || fields.errorCode === 'EXTNInvRes', 'OutOfStock'],
    [isCartError && messageIs('Cart is not anonymous or guest'), 'InvalidAnonymousCart'],
    [typeIs('UnknownIdentifierError'), 'InvalidIdentifier'],
    [messageIs('coupon.already.redeemed'), 'RedeemedPromoCode'],
    [messageIs('coupon.not.active.expired'), 'ExpiredPromoCode'],
    [typeIs('PasswordMismatchError', APIErrorKey.PasswordMismatch), 'PasswordMismatch'],
    [typeIs('PasswordPolicyViolationError'), 'PasswordPolicyViolation'],
    [typeIs('ValidationError') && messageIs('register.email.invalid'), 'RegistrationInvalidUsername'],
    [typeIs('CartAddressError'), 'CartAddressInvalid'],
    [typeIs(APIErrorKey.DuplicateAddressName), 'DuplicateAddressName'],
    [typeIs(APIErrorKey.QuantityUnavailable), 'QuantityUnavailable'],
    [typeIs('vuv.vkco.giftcard.facades.exception.GiftCardException'), 'GiftCardInvalid'],
    [typeIs('vuv.vkco.giftcard.facades.exception.GiftCardInvalidBalanceException'), 'GiftCardInvalidBalance'],
    [type.includes('giftcard'), 'GiftCardOtherException'],
    [messageIs('coupon.not.applied.stacking', 'coupon.not.stackable.autofire'), 'StackingPromoCode'],
    [messageIs('coupon.not.applied.removed', 'coupon.applied.other.removed'), 'CartNoLongerQualifiesForPromo'],
    [messageIs('coupon.invalid.code.provided'), isVka ? 'InvalidPromo' : 'InvalidPromoCode'],
    [message.includes('coupon'), 'Unexpected'],
    [messageIs('Invalid card number format'), 'FlexInvalidCardNumberFormat'],
    [
      messageIs('Invalid expiry year format') ||
        (reason === 'TOKENIZATION_ERROR' && message.startsWith('Token not created as the card is expired')),
      'FlexCardExpired',
    ],
    [url.includes('checkout/payment/braintree/place-order'), 'VenmoPaymentIssue'],
    [url.includes('/favorites/') && messageIs('MaxQuantityExceeded'), 'MaximumFavorites'],
  ];
  return rules.map(([isTrue, errorType]) => ({ isTrue, errorType }));
}
