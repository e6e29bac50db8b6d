import type { ReactNode, Ref } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputInstance,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import type { FieldValue } from './kinds';

/** Where the label of a field stands. A floating one is the placeholder until something is typed. */
export const FormLabelPosition = { Above: 0, Inline: 1, Floating: 2, Hidden: 3 } as const;
export type FormLabelPosition = (typeof FormLabelPosition)[keyof typeof FormLabelPosition];

type Look<Style> = { normal?: StyleProp<Style>; error?: StyleProp<Style> };
/** The parts of a field, each with a second look for a field that shows an error. */
export type FieldStyles = {
  formGroup?: Look<ViewStyle>;
  controlLabel?: Look<TextStyle>;
  textbox?: Look<TextStyle>;
  checkbox?: Look<ViewStyle>;
  errorBlock?: StyleProp<TextStyle>;
};

export type FieldProps = {
  label?: string;
  labelPosition: FormLabelPosition;
  value: FieldValue;
  onChange(value: FieldValue): void;
  onBlur(): void;
  hasError: boolean;
  error?: string;
  styles: FieldStyles;
  /** What the options of the field say about its text input. */
  input: TextInputProps;
  inputRef: Ref<TextInputInstance>;
  /** What they say to their own template. */
  config?: unknown;
};

/** Label and error text around an input. */
export function FieldFrame({ children, ...field }: FieldProps & { children: ReactNode }) {
  const { label, labelPosition, value, hasError, error, styles } = field;
  const look = hasError ? 'error' : 'normal';
  const isLabelShown =
    labelPosition === FormLabelPosition.Floating ? Boolean(value) : labelPosition !== FormLabelPosition.Hidden;
  return (
    <View style={[sheet.group, styles.formGroup?.[look]]}>
      <View style={labelPosition === FormLabelPosition.Inline && sheet.row}>
        {label && isLabelShown ? <Text style={[sheet.label, styles.controlLabel?.[look]]}>{label}</Text> : null}
        {children}
      </View>
      {hasError && error ? (
        <Text role="alert" style={[sheet.error, styles.errorBlock]}>
          {error}
        </Text>
      ) : null}
    </View>
  );
}

export function TextField(field: FieldProps) {
  const { label, labelPosition, value, onChange, onBlur, hasError, styles, input, inputRef } = field;
  const placeholder = labelPosition === FormLabelPosition.Floating ? label : undefined;
  return (
    <FieldFrame {...field}>
      <TextInput
        placeholder={placeholder}
        aria-label={label}
        {...input}
        ref={inputRef}
        value={String(value ?? '')}
        onChangeText={(text) => {
          onChange(text || undefined);
          input.onChangeText?.(text);
        }}
        onBlur={(event) => {
          onBlur();
          input.onBlur?.(event);
        }}
        style={[sheet.textbox, hasError && sheet.wrong, styles.textbox?.[hasError ? 'error' : 'normal']]}
      />
    </FieldFrame>
  );
}

export function CheckboxField(field: FieldProps) {
  const { label, value, onChange, hasError, styles } = field;
  return (
    <FieldFrame {...field}>
      <Pressable
        role="checkbox"
        aria-label={label}
        aria-checked={value === true}
        onPress={() => onChange(value !== true)}
        style={[sheet.checkbox, styles.checkbox?.[hasError ? 'error' : 'normal']]}
      >
        <Text>{value === true ? '✓' : ' '}</Text>
      </Pressable>
    </FieldFrame>
  );
}

const sheet = StyleSheet.create({
  group: { marginBottom: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  label: { fontSize: 14 },
  error: { color: '#a94442', fontSize: 12 },
  textbox: { flexGrow: 1, height: 36, paddingHorizontal: 7, borderWidth: 1, borderColor: '#ccc', fontSize: 14 },
  wrong: { borderColor: '#a94442' },
  checkbox: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center', borderWidth: 1 },
});
