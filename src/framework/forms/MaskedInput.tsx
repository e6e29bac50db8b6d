import { digitsOnly, mask } from '@/commerce/mask';
import { TextInput, type TextInputProps, useArranged } from '@/platform/ui';

export type Masking = {
  type?: 'custom' | 'only-numbers';
  /** For the custom type. 9 stands for a digit; everything else is put in by the field. */
  options?: { mask: string };
};

/** Keeps a text in its form, whatever is typed or pasted. */
export function MaskedInput({ type, options, value, onChangeText, onBlur, ...input }: TextInputProps & Masking) {
  const arrange = (text: string) => (type === 'custom' && options ? mask(text, options.mask) : digitsOnly(text));
  const written = useArranged({ value, onBlur, onChangeText: (text) => onChangeText?.(arrange(text)) }, arrange);
  return <TextInput {...input} {...written} />;
}
