import { type ReactNode, useRef } from 'react';
import { useFormattedInput } from '@/platform/ui';
import { formatInput, getMaxLength } from './inputFormat';
import { type InputProps, LabelledInput } from './LabelledInput';

export type TextInputWithLabelProps = Omit<InputProps, 'multiline'> & {
  /** Format of a date, such as "mm/yy" or "dd/mm/yyyy". */
  format?: string;
  isCreditCard?: boolean;
  hasMultipleLines?: boolean;
  /** Shown before the text, for example the dialling code of a country. */
  prefixText?: string;
  validationIcon?: () => ReactNode;
  /** Called after the phone has filled in the whole value. */
  onAutoComplete?: () => void;
};

/**
 * A text input for one or more lines, with a floating label. `onChangeText` gets the text as it is displayed, with its
 * formatting.
 */
export function TextInputWithLabel({
  value = '',
  format,
  isCreditCard,
  hasMultipleLines = false,
  maxLength,
  prefixText,
  validationIcon,
  onAutoComplete,
  onChangeText,
  onKeyPress,
  onBlur,
  ...input
}: TextInputWithLabelProps) {
  const lastKey = useRef('');
  const inputFormat = { format, isCreditCard };

  const change = (text: string) => {
    const insertedText = lastKey.current;
    lastKey.current = '';
    // The phone fills in whole values only in fields with a special keyboard, such as e-mail or phone. In other fields,
    // such as a town or a name, the same event means a single swiped or dictated word, and more words may follow.
    const isWhole = input.keyboardType !== undefined && [...insertedText].length > 1 && text.includes(insertedText);
    if (!isWhole) return onChangeText?.(formatInput(text, inputFormat));
    const isEmail = input.keyboardType === 'email-address';
    onChangeText?.(formatInput(isEmail ? text.replace(/\s/g, '') : text.trimEnd(), inputFormat));
    onAutoComplete?.();
  };
  const formattedInput = useFormattedInput({ value, onChangeText: change, onBlur }, (text) =>
    formatInput(text, inputFormat),
  );
  return (
    <LabelledInput
      {...input}
      {...formattedInput}
      // The return key starts a new line. Without these props, it would move to the next field on phones.
      {...(hasMultipleLines && { submitBehavior: 'newline', returnKeyType: 'default' })}
      maxLength={getMaxLength(value, { ...inputFormat, maxLength })}
      multiline={hasMultipleLines}
      private={isCreditCard || input.private}
      prefix={prefixText}
      onKeyPress={(event) => {
        // When the shopper accepts a suggestion, the keyboard reports the whole text as one key.
        lastKey.current = event.nativeEvent.key;
        onKeyPress?.(event);
      }}
    >
      {validationIcon?.()}
    </LabelledInput>
  );
}
