import { type Texts, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import type { TextInputProps } from '@/platform/ui';

/**
 * Replaces the star that marks a required field with a text after the label, for screen readers. The star may stand
 * before or after the label.
 */
export const replaceRequiredStar = (tr: Texts, label = '', locale?: string) =>
  label.replace(/^\*(.*)|\*/, (_star, name = '') => name + tr.string(trKeys.Form.REQUIRED_TEXT, { locale }));

/** Returns a label for screen readers. It is in lower case, because screen readers spell out words in capitals. */
export const getSpokenLabel = (tr: Texts, label = '', locale?: string) =>
  replaceRequiredStar(tr, label.toLowerCase(), locale);

const digitKeyboard = { keyboardType: device.os === 'ios' ? 'number-pad' : 'numeric' } as const;

/** Settings that tell phones and browsers which keyboard to show, and how to fill in each field. */
export const textContentPresets = {
  country: { textContentType: 'countryName', autoComplete: 'country' },
  firstName: { textContentType: 'givenName', autoComplete: 'given-name', autoCorrect: false },
  lastName: { textContentType: 'familyName', autoComplete: 'family-name', autoCorrect: false },
  addressName: {},
  address: { textContentType: 'streetAddressLine1', autoComplete: 'address-line1', autoCorrect: false },
  address2: { textContentType: 'streetAddressLine2', autoComplete: 'address-line2', autoCorrect: false },
  zip: { textContentType: 'postalCode', autoComplete: 'postal-code' },
  place: {},
  city: {},
  state: { textContentType: 'addressState' },
  phone: { textContentType: 'telephoneNumber', autoComplete: 'tel', keyboardType: 'phone-pad' },
  email: {
    textContentType: 'emailAddress',
    keyboardType: 'email-address',
    autoCorrect: false,
    autoCapitalize: 'none',
    autoComplete: 'email',
    // Removes the space that keyboards add after a suggestion.
    updateValue: (text: string) => text.trim(),
  },
  password: {
    textContentType: 'password',
    secureTextEntry: true,
    autoCorrect: false,
    autoCapitalize: 'none',
    autoComplete: 'current-password',
  },
  birthday: digitKeyboard,
  graduationYear: digitKeyboard,
  bagNumber: digitKeyboard,
  pinCode: digitKeyboard,
  cardNumber: { ...digitKeyboard, autoComplete: 'cc-number', private: true },
  cvv: { ...digitKeyboard, autoComplete: 'cc-csc', private: true },
  expiration: { ...digitKeyboard, autoComplete: 'cc-exp' },
  cardHolderName: { autoCorrect: false, autoComplete: 'cc-name' },
} satisfies Record<string, TextInputProps & { updateValue?: (text: string) => string }>;
