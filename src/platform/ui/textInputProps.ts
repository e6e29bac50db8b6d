import type { Ref } from 'react';
import type { TextInputProps as BaseProps, TextInputInstance } from 'react-native';

export type TextInputProps = BaseProps & {
  ref?: Ref<TextInputInstance>;
  /** True if the text in this input must never be recorded. */
  private?: boolean;
};
