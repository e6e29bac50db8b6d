import { useState } from 'react';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { type InputProps, LabelledInput } from './LabelledInput';
import { PasswordRequirements } from './PasswordRequirements';

export type PasswordInputProps = InputProps & { newPasswordMode?: boolean; touched?: boolean };

export function PasswordInputWithToggle({
  newPasswordMode = false,
  touched = false,
  onFocus,
  onBlur,
  ...input
}: PasswordInputProps) {
  const tr = useTr();
  const [isShown, setIsShown] = useState(false);
  const [isFocused, setIsFocused] = useState(false);
  const { value = '', errorMode = false } = input;
  const { HIDE_PASSWORD, SHOW_PASSWORD } = trKeys.ImageAltText;
  const Eye = isShown ? SvgRes.HidePassword : SvgRes.ShowPassword;
  return (
    <>
      <LabelledInput
        autoCapitalize="none"
        autoCorrect={false}
        textContentType={newPasswordMode ? 'newPassword' : 'password'}
        autoComplete={newPasswordMode ? 'new-password' : 'current-password'}
        {...input}
        private
        secureTextEntry={!isShown}
        passwordRules="minlength: 8; required: lower; required: upper; required: digit; required: special;"
        onFocus={(event) => {
          setIsFocused(true);
          if (!value) setIsShown(false);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setIsFocused(false);
          onBlur?.(event);
        }}
      >
        {value !== '' && (
          <Touchable
            role="switch"
            aria-checked={isShown}
            aria-label={tr.string(isShown ? HIDE_PASSWORD : SHOW_PASSWORD)}
            style={styles.eye}
            onPress={() => setIsShown(!isShown)}
          >
            <Eye aria-hidden accessible={false} />
          </Touchable>
        )}
      </LabelledInput>
      {newPasswordMode && (
        <PasswordRequirements password={value} fieldTouched={touched} fieldFocused={isFocused} errorMode={errorMode} />
      )}
    </>
  );
}

/** The icon is smaller than its touch area. The margins align the icon with the text and with the end of the line. */
const styles = StyleSheet.create({ eye: { alignSelf: 'flex-end', marginRight: -10, marginBottom: -4 } });
