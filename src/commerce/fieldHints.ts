import { type Texts, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import type { TextInputProps } from '@/platform/ui';

/** The star of required fields, before the label or behind it, is a word behind it when it is read out. */
export const withSpokenStar = (tr: Texts, label = '', locale?: string) =>
  label.replace(/^\*(.*)|\*/, (_star, name = '') => name + tr.string(trKeys.Form.REQUIRED_TEXT, { locale }));

/** Labels in capitals would be spelt. */
export const spokenLabel = (tr: Texts, label = '', locale?: string) => withSpokenStar(tr, label.toLowerCase(), locale);

const digits = { keyboardType: device.os === 'ios' ? 'number-pad' : 'numeric' } as const;

/** What phones and browsers have to know of a field to offer the right keyboard and to fill it in. */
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
    // Keyboards put a blank behind what they suggest.
    updateValue: (text: string) => text.trim(),
  },
  password: {
    textContentType: 'password',
    secureTextEntry: true,
    autoCorrect: false,
    autoCapitalize: 'none',
    autoComplete: 'current-password',
  },
  birthday: digits,
  graduationYear: digits,
  bagNumber: digits,
  pinCode: digits,
  cardNumber: { ...digits, autoComplete: 'cc-number', private: true },
  cvv: { ...digits, autoComplete: 'cc-csc', private: true },
  expiration: { ...digits, autoComplete: 'cc-exp' },
  cardHolderName: { autoCorrect: false, autoComplete: 'cc-name' },
} satisfies Record<string, TextInputProps & { updateValue?: (text: string) => string }>;
