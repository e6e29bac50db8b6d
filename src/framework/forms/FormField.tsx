import { type ReactNode, type Ref, useState } from 'react';
import { replaceRequiredStar } from '@/commerce/fieldHints';
import { useTr } from '@/i18n';
import {
  Image,
  keyboardPressProps,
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
import { border, grays, palette } from '../palette';
import { pictures } from '../pictures';
import type { CardPictures } from './CardNumberInput';
import { FormLabelPosition } from './FormLabelPosition';
import type { FieldValue } from './fieldKinds';
import type { Masking } from './MaskedInput';

type FieldStateStyles<Style> = { normal?: StyleProp<Style>; error?: StyleProp<Style> };
/** The styles of a field's parts. Most parts have a second style for a field with an error. */
export type FieldStyles = {
  formGroup?: FieldStateStyles<ViewStyle>;
  /** The style of the row that contains the label and the control. */
  fieldRow?: StyleProp<ViewStyle>;
  controlLabel?: FieldStateStyles<TextStyle>;
  textbox?: FieldStateStyles<TextStyle>;
  checkbox?: FieldStateStyles<ViewStyle>;
  errorBlock?: StyleProp<TextStyle>;
};

/** The settings for the field templates in this folder, such as the input mask or the card pictures. */
export type FieldConfig = Masking & Partial<CardPictures> & { onBlur?: (value: FieldValue) => void };

export type FieldProps = {
  id: string;
  label?: string;
  labelPosition: FormLabelPosition;
  value: FieldValue;
  onChange(value: FieldValue): void;
  onBlur(): void;
  hasError: boolean;
  error?: string;
  styles: FieldStyles;
  /** The props of the text input, from the field's options. */
  input: TextInputProps;
  inputRef: Ref<TextInputInstance>;
  config?: FieldConfig;
};

type GroupProps = FieldProps & { isIndented?: boolean; children: ReactNode };

/** A field with its error text below. */
function FieldGroup({ id, hasError, error, styles, isIndented, children }: GroupProps) {
  return (
    <View style={[sheet.group, styles.formGroup?.[hasError ? 'error' : 'normal']]}>
      {children}
      {error ? (
        <Text id={id} role="alert" style={[sheet.error, isIndented && sheet.indented, styles.errorBlock]}>
          {error}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Connects an input with its error text for screen readers. Browsers find the text by its id; phones read it as a hint.
 */
const getErrorProps = ({ id, hasError, error, input }: FieldProps): object => ({
  accessibilityHint: error ?? input.accessibilityHint,
  'aria-invalid': hasError,
  'aria-describedby': error && id,
});

const { Floating, Hidden, Inline } = FormLabelPosition;

type TextFieldProps = FieldProps & {
  renderInput?: (input: TextInputProps) => ReactNode;
  /** The distance from the field's left edge to its text, in pixels. A floating label starts at the same place. */
  textStart?: number;
};

const renderPlainInput = (input: TextInputProps) => <TextInput {...input} />;

export function TextField({ renderInput = renderPlainInput, textStart = 13, ...field }: TextFieldProps) {
  const { labelPosition, value, onChange, onBlur, hasError, styles, input, inputRef } = field;
  const tr = useTr();
  const [isFocused, setIsFocused] = useState(false);
  const look = hasError ? 'error' : 'normal';
  const name = field.label ?? input.placeholder;
  // If a field has no label, its placeholder becomes the label. Inline labels are an exception, because they would
  // repeat the placeholder in the same row.
  const label = labelPosition === Inline ? field.label : name;
  const isFloating = labelPosition === Floating;
  const isRaised = isFocused || Boolean(value);
  const isExample = input.placeholder !== label && (!isFloating || isRaised);
  const floating = [sheet.floating, isRaised ? sheet.raised : sheet.resting, { left: textStart }];
  const isBeside = labelPosition === Inline && Boolean(label);
  return (
    <FieldGroup {...field} isIndented={isBeside}>
      <View style={[isBeside && sheet.row, styles.fieldRow]}>
        {label && labelPosition !== Hidden ? (
          <Text
            aria-hidden
            accessible={false}
            style={[sheet.label, isBeside && sheet.beside, isFloating && floating, styles.controlLabel?.[look]]}
          >
            {label}
          </Text>
        ) : null}
        {renderInput({
          placeholderTextColor: grays.six,
          'aria-label': replaceRequiredStar(tr, name),
          ...input,
          ...getErrorProps(field),
          private: input.private || input.secureTextEntry,
          placeholder: labelPosition === Hidden ? (input.placeholder ?? label) : isExample ? input.placeholder : '',
          ref: inputRef,
          value: String(value ?? ''),
          onChangeText(text) {
            onChange(text || undefined);
            input.onChangeText?.(text);
          },
          onFocus(event) {
            setIsFocused(true);
            input.onFocus?.(event);
          },
          onBlur(event) {
            setIsFocused(false);
            onBlur();
            input.onBlur?.(event);
          },
          style: [
            sheet.textbox,
            isFloating && sheet.roomForLabel,
            isFocused && sheet.focused,
            hasError && sheet.wrong,
            isFocused && hasError && sheet.focusedWrong,
            styles.textbox?.[look],
            input.style,
          ],
        })}
      </View>
    </FieldGroup>
  );
}

export function CheckboxField(field: FieldProps) {
  const { label, value, onChange, hasError, styles } = field;
  const tr = useTr();
  const look = hasError ? 'error' : 'normal';
  const toggle = () => onChange(value !== true);
  return (
    <FieldGroup {...field}>
      <Pressable
        role="checkbox"
        aria-label={replaceRequiredStar(tr, label)}
        aria-checked={value === true}
        {...getErrorProps(field)}
        onPress={toggle}
        {...keyboardPressProps(toggle)}
        style={[sheet.row, sheet.choice, styles.fieldRow]}
      >
        {label ? <Text style={[sheet.label, sheet.choiceLabel, styles.controlLabel?.[look]]}>{label}</Text> : null}
        <View style={[sheet.checkbox, hasError && sheet.wrong, styles.checkbox?.[look]]}>
          {value === true && <Image source={pictures.check} style={sheet.check} />}
        </View>
      </Pressable>
    </FieldGroup>
  );
}

const labelWidth = '35%';
const createFocusRing = (color: string) => ({ borderColor: color, boxShadow: `0px 0px 0px 1px ${color}` });

const sheet = StyleSheet.create({
  group: { marginBottom: 16 },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  label: { marginBottom: 6, fontSize: 14, lineHeight: 18, color: palette.onBackground },
  choice: { gap: 10 },
  choiceLabel: { flexShrink: 1, marginBottom: 0 },
  beside: { width: labelWidth, flexShrink: 0, marginBottom: 0, paddingRight: 12 },
  floating: { position: 'absolute', zIndex: 1, color: grays.six, pointerEvents: 'none' },
  raised: { top: 7, fontSize: 12, lineHeight: 16 },
  resting: { top: 16, fontSize: 16, lineHeight: 20 },
  error: { marginTop: 6, fontSize: 13, lineHeight: 18, color: palette.error },
  indented: { marginLeft: labelWidth },
  textbox: {
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    minHeight: 44,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: grays.six,
    borderRadius: border.radius,
    backgroundColor: palette.background,
    fontSize: 16,
    color: palette.onBackground,
    // The border shows the focus instead of the browser's outline.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  roomForLabel: { minHeight: 52, paddingTop: 22, paddingBottom: 6 },
  focused: createFocusRing(palette.primary),
  wrong: { borderColor: palette.error },
  focusedWrong: createFocusRing(palette.error),
  checkbox: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: grays.six,
    borderRadius: border.radius,
    backgroundColor: palette.background,
  },
  check: { width: 16, height: 16 },
});
