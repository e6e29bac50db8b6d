import { applyInputMask, digitsOnly } from '@/commerce/inputMask';
import { TextInput, type TextInputProps, useFormattedInput } from '@/platform/ui';

export type Masking = {
  type?: 'custom' | 'only-numbers';
  /** For the type "custom". 9 stands for a digit; all other characters are inserted automatically. */
  options?: { mask: string };
};

/** Formats the text while it is typed or pasted. */
export function MaskedInput({ type, options, value, onChangeText, onBlur, ...input }: TextInputProps & Masking) {
  const arrange = (text: string) =>
    type === 'custom' && options ? applyInputMask(text, options.mask) : digitsOnly(text);
  const written = useFormattedInput({ value, onBlur, onChangeText: (text) => onChangeText?.(arrange(text)) }, arrange);
  return <TextInput {...input} {...written} />;
}
