import { type ReactNode, useRef } from 'react';
import { useArranged } from '@/platform/ui';
import { arrange, lengthLimit } from './display';
import { type InputProps, LabelledInput } from './LabelledInput';

export type TextInputWithLabelProps = Omit<InputProps, 'multiline'> & {
  /** How the parts of a date are set: "mm/yy", "dd/mm/yyyy". */
  format?: string;
  isCreditCard?: boolean;
  hasMultipleLines?: boolean;
  /** Such as the dialling code of a country. */
  prefixText?: string;
  validationIcon?: () => ReactNode;
  /** The phone has filled the whole field in. */
  onAutoComplete?: () => void;
};

/** A line, or more, of text under a floating label. What it shows is what it reports. */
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
  const inserted = useRef('');
  const look = { format, isCreditCard };

  const change = (text: string) => {
    const word = inserted.current;
    inserted.current = '';
    // Words arrive like this, too, when they are swiped or spoken, and others follow: a town, a street, a name.
    const isWhole = input.keyboardType !== undefined && [...word].length > 1 && text.includes(word);
    if (!isWhole) return onChangeText?.(arrange(text, look));
    const isEmail = input.keyboardType === 'email-address';
    onChangeText?.(arrange(isEmail ? text.replace(/\s/g, '') : text.trimEnd(), look));
    onAutoComplete?.();
  };
  const written = useArranged({ value, onChangeText: change, onBlur }, (text) => arrange(text, look));
  return (
    <LabelledInput
      {...input}
      {...written}
      // The return key begins a new line there; on phones it led on in the middle of a text.
      {...(hasMultipleLines && { submitBehavior: 'newline', returnKeyType: 'default' })}
      maxLength={lengthLimit(value, { ...look, maxLength })}
      multiline={hasMultipleLines}
      private={isCreditCard || input.private}
      prefix={prefixText}
      onKeyPress={(event) => {
        // Keyboards report a chosen suggestion as if it were a key.
        inserted.current = event.nativeEvent.key;
        onKeyPress?.(event);
      }}
    >
      {validationIcon?.()}
    </LabelledInput>
  );
}
