import type { Ref } from 'react';
import type { TextInputProps as BaseProps, TextInputInstance } from 'react-native';

export type TextInputProps = BaseProps & {
  ref?: Ref<TextInputInstance>;
  /** What is typed here must not be recorded by anybody. */
  private?: boolean;
};
