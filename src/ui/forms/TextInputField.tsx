import { type Ref, use } from 'react';
import type { FieldHandle } from '@/ui/controls';
import { DefaultFieldTemplate, type FieldFrameProps } from './DefaultFieldTemplate';
import { FormNavContext } from './navigation';
import { PasswordInputWithToggle } from './PasswordInputWithToggle';
import { TextInputWithLabel, type TextInputWithLabelProps } from './TextInputWithLabel';
import { type FieldProps, getFieldState } from './types';
import { useReturnKey } from './useReturnKey';
import { withFieldWrapper } from './withFieldWrapper';

type Props = Omit<TextInputWithLabelProps, 'ref' | 'value' | 'errorMode' | 'onFocus' | 'onBlur' | 'onChangeText'> &
  FieldProps &
  FieldFrameProps & {
    ref?: Ref<FieldHandle>;
    passwordMode?: boolean;
    newPasswordMode?: boolean;
    onBlur?: () => void;
    /**
     * Converts the text before the form stores it. If the function returns nothing, the form stores the text unchanged.
     */
    updateValue?: (text: string) => unknown;
  };

export function TextInputFieldBase({
  ref,
  fieldName,
  formik,
  fieldStyle,
  instruction,
  instructionStyle,
  passwordMode = false,
  newPasswordMode = false,
  updateValue,
  onFocus,
  onBlur,
  updateOnOtherFieldsChange: _isForTheWrapper,
  ...input
}: Props) {
  const { next } = use(FormNavContext);
  const returnKey = useReturnKey(fieldName);
  const { value, error, touched } = getFieldState(formik, fieldName);

  const change = (text: string) => {
    // `status` is the server's error about the previous password, so it is cleared when the shopper types a new one.
    if (fieldName === 'newPassword' && formik.status) {
      formik.setStatus(undefined);
      formik.setFieldTouched('confirmedNewPassword', false, false);
    }
    formik.setFieldValue(fieldName, updateValue?.(text) ?? text);
  };
  const shared = {
    ref: ref as TextInputWithLabelProps['ref'],
    ...returnKey,
    ...input,
    value: String(value ?? ''),
    errorMode: touched && error !== undefined,
    accessibilityHint: touched ? error : undefined,
    onFocus,
    onBlur: () => {
      // Keyboards add a space after a suggested word, and pasted text may have spaces at its ends.
      if (!passwordMode && typeof value === 'string' && value !== value.trim()) change(value.trim());
      formik.setFieldTouched(fieldName);
      onBlur?.();
    },
    onChangeText: change,
  } as const;
  return (
    <DefaultFieldTemplate {...{ error, touched, instruction, instructionStyle, fieldStyle, newPasswordMode }}>
      {passwordMode ? (
        <PasswordInputWithToggle {...shared} newPasswordMode={newPasswordMode} touched={touched} />
      ) : (
        <TextInputWithLabel {...shared} onAutoComplete={next} />
      )}
    </DefaultFieldTemplate>
  );
}

export const TextInputField = withFieldWrapper(TextInputFieldBase);
