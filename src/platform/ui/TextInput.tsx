import type { ComponentType } from 'react';
import { TextInput as BaseTextInput } from 'react-native';
import type { TextInputProps } from './textInputProps';

export const TextInput: ComponentType<TextInputProps> = BaseTextInput;
