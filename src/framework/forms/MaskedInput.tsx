import { digitsOnly, mask } from '@/commerce/mask';
import { TextInput, type TextInputProps, useArranged } from '@/platform/ui';

export type Masking = {
  type?: 'custom' | 'only-numbers';
  /** For the type "custom". 9 stands for a digit; all other characters are inserted automatically. */
  options?: { mask: string };
};

/** Formats the text while it is typed or pasted. */
export function MaskedInput({ type, options, value, onChangeText, onBlur, ...input }: TextInputProps & Masking) {
  const arrange = (text: string) => (type === 'custom' && options ? mask(text, options.mask) : digitsOnly(text));
  const written = useArranged({ value, onBlur, onChangeText: (text) => onChangeText?.(arrange(text)) }, arrange);
  return <TextInput {...input} {...written} />;
}
