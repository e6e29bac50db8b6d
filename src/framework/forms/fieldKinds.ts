import { emailRegex } from '@/commerce/email';
import type { TextInputProps } from '@/platform/ui';

/** Numbers are stored as typed text, because a postal code may start with a 0. An empty field is undefined. */
export type FieldValue = string | boolean | undefined;
export type FormValue = Record<string, FieldValue>;

export type FieldKind = {
  isCheckbox?: boolean;
  /** Props that hide a secret. They apply even if the caller replaces the field's options. */
  input?: Pick<TextInputProps, 'private' | 'secureTextEntry'>;
  /**
   * `values` contains all fields of the form, because some fields are only valid in combination. For example, a
   * repeated password must equal the first one.
   */
  accepts(value: FieldValue, values: FormValue): boolean;
  /** The error text for an invalid value, if the field's options have none. */
  message?(value: FieldValue): string;
};

export const fieldKinds = {
  text: { accepts: (value) => !!value },
  password: { accepts: (value) => !!value, input: { secureTextEntry: true } },
  optionalText: { accepts: () => true },
  number: { accepts: (value) => /^\s*[-+]?\d+(\.\d+)?\s*$/.test(String(value ?? '')) },
  checkbox: { isCheckbox: true, accepts: () => true },
} satisfies Record<string, FieldKind>;

/** Returns a field kind that accepts a value only if both `kind` and `accepts` do. */
export const refineFieldKind = (kind: FieldKind, accepts: FieldKind['accepts'], message = kind.message): FieldKind => ({
  ...kind,
  accepts: (value, values) => kind.accepts(value, values) && accepts(value, values),
  message,
});

export const createEmailFieldKind = (message?: FieldKind['message']) =>
  refineFieldKind(fieldKinds.text, (value) => emailRegex.test(String(value ?? '').trim()), message);
