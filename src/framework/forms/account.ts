import { textContentPresets } from '@/commerce/fieldHints';
import type { TextKey, Texts } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import type { ButtonProps } from '../Button';
import { darken } from '../shades';
import type { FieldOptions, FormProps } from './Form';
import type { FieldStyles } from './FormField';
import { createEmailFieldKind, type FieldKind, fieldKinds, refineFieldKind } from './fieldKinds';
import type { OnSubmit } from './useSubmit';

/** The props that all account forms share. */
export type AccountFormProps = Pick<FormProps, 'fieldsOptions' | 'fieldsStyleConfig' | 'value'> & {
  onSubmit?: OnSubmit;
};

type PasswordErrors = { tooShort: TextKey; invalid: TextKey };
const minCharacters = 6;

export const createPasswordFieldKind = (tr: Texts, { tooShort, invalid }: PasswordErrors) =>
  refineFieldKind(
    fieldKinds.password,
    (password) => String(password).length >= minCharacters,
    (password) => (password ? tr.string(tooShort, { minCharacters }) : tr.string(invalid)),
  );

/** Accepts a password only if it equals the one in `field`. */
export const createRepeatedPasswordFieldKind = (field: string, message: string): FieldKind =>
  refineFieldKind(
    fieldKinds.password,
    (value, values) => value === values[field],
    () => message,
  );

const noAutocorrectionProps = { autoCorrect: false, autoCapitalize: 'none' } as const;
const { firstName, lastName, email, password } = textContentPresets;
export const currentPasswordOptions: FieldOptions = password;
export const newPasswordOptions: FieldOptions = {
  ...password,
  textContentType: 'newPassword',
  autoComplete: 'new-password',
};

type LabelText = { label: TextKey };
type MemberTexts = {
  firstName: LabelText & { error: TextKey };
  lastName: LabelText & { error: TextKey };
  emailAddress: LabelText & { error: { invalid: TextKey; missing: TextKey } };
};

/** The fields for a member's name, e-mail address and password. */
export function getMemberFields(tr: Texts, texts: MemberTexts, passwordErrors: PasswordErrors) {
  const { invalid, missing } = texts.emailAddress.error;
  return {
    fieldsTypes: {
      firstName: fieldKinds.text,
      lastName: fieldKinds.text,
      emailAddress: createEmailFieldKind((address) => tr.string(address ? invalid : missing)),
      password: createPasswordFieldKind(tr, passwordErrors),
    },
    fieldsOptions: {
      firstName: {
        ...firstName,
        ...noAutocorrectionProps,
        label: tr.string(texts.firstName.label),
        error: tr.string(texts.firstName.error),
      },
      lastName: {
        ...lastName,
        ...noAutocorrectionProps,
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

export const accountFieldStyles: FieldStyles = { textbox: { normal, error }, errorBlock };
export const accountButtonProps: ButtonProps = {
  style: submit,
  titleStyle: { color: '#000' },
  underlayColor: darken('#867CDD', 15),
};
