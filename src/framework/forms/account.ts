import { textContentPresets } from '@/commerce/fieldHints';
import type { TextKey, Texts } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import type { ButtonProps } from '../Button';
import { darken } from '../shades';
import type { FieldOptions, FormProps } from './Form';
import type { FieldStyles } from './FormField';
import { emailKind, type FieldKind, fieldKinds, refine } from './kinds';
import type { OnSubmit } from './useSubmit';

/** The props that all account forms share. */
export type AccountFormProps = Pick<FormProps, 'fieldsOptions' | 'fieldsStyleConfig' | 'value'> & {
  onSubmit?: OnSubmit;
};

type PasswordErrors = { tooShort: TextKey; invalid: TextKey };
const minCharacters = 6;

export const passwordKind = (tr: Texts, { tooShort, invalid }: PasswordErrors) =>
  refine(
    fieldKinds.password,
    (password) => String(password).length >= minCharacters,
    (password) => (password ? tr.string(tooShort, { minCharacters }) : tr.string(invalid)),
  );

/** Accepts a password only if it equals the one in `field`. */
export const repeatedPasswordKind = (field: string, message: string): FieldKind =>
  refine(
    fieldKinds.password,
    (value, values) => value === values[field],
    () => message,
  );

const asTyped = { autoCorrect: false, autoCapitalize: 'none' } as const;
const { firstName, lastName, email, password } = textContentPresets;
export const currentPassword: FieldOptions = password;
export const newPassword: FieldOptions = { ...password, textContentType: 'newPassword', autoComplete: 'new-password' };

type Labelled = { label: TextKey };
type MemberTexts = {
  firstName: Labelled & { error: TextKey };
  lastName: Labelled & { error: TextKey };
  emailAddress: Labelled & { error: { invalid: TextKey; missing: TextKey } };
};

/** The fields for a member's name, e-mail address and password. */
export function memberFields(tr: Texts, texts: MemberTexts, passwordErrors: PasswordErrors) {
  const { invalid, missing } = texts.emailAddress.error;
  return {
    fieldsTypes: {
      firstName: fieldKinds.text,
      lastName: fieldKinds.text,
      emailAddress: emailKind((address) => tr.string(address ? invalid : missing)),
      password: passwordKind(tr, passwordErrors),
    },
    fieldsOptions: {
      firstName: {
        ...firstName,
        ...asTyped,
        label: tr.string(texts.firstName.label),
        error: tr.string(texts.firstName.error),
      },
      lastName: {
        ...lastName,
        ...asTyped,
        label: tr.string(texts.lastName.label),
        error: tr.string(texts.lastName.error),
      },
      emailAddress: { ...email, label: tr.string(texts.emailAddress.label), error: tr.string(invalid) },
    },
  };
}

const { normal, error, errorBlock, submit } = StyleSheet.create({
  normal: { borderRadius: 15, fontSize: 12, color: '#000' },
  error: { borderRadius: 15, fontSize: 12, color: '#7f0000' },
  errorBlock: { fontSize: 11 },
  submit: { backgroundColor: '#867CDD', borderRadius: 5, borderColor: '#473BC7' },
});

export const accountLook: FieldStyles = { textbox: { normal, error }, errorBlock };
export const accountButton: ButtonProps = {
  style: submit,
  titleStyle: { color: '#000' },
  underlayColor: darken('#867CDD', 15),
};
