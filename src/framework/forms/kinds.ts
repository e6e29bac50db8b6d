import { emailRegex } from '@/commerce/email';
import type { TextInputProps } from '@/platform/ui';

/** Texts are handed over as typed, numbers too: a postal code may start with a 0. An empty field has no value. */
export type FieldValue = string | boolean | undefined;
export type FormValue = Record<string, FieldValue>;

export type FieldKind = {
  isCheckbox?: boolean;
  /** Keeps a secret hidden even where an owner's options have taken the place of the form's own. */
  input?: Pick<TextInputProps, 'private' | 'secureTextEntry'>;
  /** Some fields are right only beside others, such as a password that is typed twice. */
  accepts(value: FieldValue, values: FormValue): boolean;
  /** Shown for a refused value when the options of the field have no text of their own. */
  message?(value: FieldValue): string;
};

export const fieldKinds = {
  text: { accepts: (value) => !!value },
  password: { accepts: (value) => !!value, input: { secureTextEntry: true } },
  optionalText: { accepts: () => true },
  number: { accepts: (value) => /^\s*[-+]?\d+(\.\d+)?\s*$/.test(String(value ?? '')) },
  checkbox: { isCheckbox: true, accepts: () => true },
} satisfies Record<string, FieldKind>;

/** A kind that accepts only some of the values of another one. */
export const refine = (kind: FieldKind, accepts: FieldKind['accepts'], message = kind.message): FieldKind => ({
  ...kind,
  accepts: (value, values) => kind.accepts(value, values) && accepts(value, values),
  message,
});

export const emailKind = (message?: FieldKind['message']) =>
  refine(fieldKinds.text, (value) => emailRegex.test(String(value ?? '').trim()), message);
