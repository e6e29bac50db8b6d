import { type ComponentRef, type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { keyboard, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import type { FieldHandle } from './fieldHandle';
import { Icon } from './Icon';
import { Touchable } from './Touchable';

export const CheckboxPreset = { circle: 0, square: 1 } as const;
export type CheckboxPreset = (typeof CheckboxPreset)[keyof typeof CheckboxPreset];

const checkboxIcons = {
  circle: { on: SvgRes.SelectedCircle, off: SvgRes.UnselectedCircle },
  square: { on: SvgRes.SelectedSquare, off: SvgRes.UnselectedSquare },
};

export type CheckboxProps = {
  ref?: Ref<FieldHandle>;
  onFocus?: () => void;
  isSelected: boolean;
  preset?: CheckboxPreset;
  onDebouncedSelect: () => unknown;
  label?: ReactNode;
  subLabelText?: string;
  biggerLabelText?: boolean;
  boldLabel?: boolean;
  inline?: boolean;
  textStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
  disabled?: boolean;
  automationId?: string;
  automationIdTitle?: string;
  accessibilityLabel?: string;
  /** Accessibility props that connect the checkbox to its instruction and error text. */
  descriptionProps?: object;
};

export function Checkbox({
  ref,
  onFocus,
  isSelected,
  preset,
  onDebouncedSelect,
  label,
  subLabelText,
  biggerLabelText,
  boldLabel,
  inline = false,
  textStyle,
  style,
  disabled = false,
  automationId,
  automationIdTitle,
  accessibilityLabel,
  descriptionProps,
}: CheckboxProps) {
  const box = useRef<ComponentRef<typeof Touchable>>(null);
  useImperativeHandle(ref, () => ({
    focus() {
      // A checkbox needs no keyboard, so the keyboard of the previous field closes.
      keyboard.dismiss();
      box.current?.focus();
    },
    measureLayout: (...place) => box.current?.measureLayout(...place),
  }));
  const isText = typeof label === 'string';
  const mark = checkboxIcons[preset === CheckboxPreset.circle ? 'circle' : 'square'];
  return (
    <Touchable
      {...descriptionProps}
      ref={box}
      role="checkbox"
      aria-checked={isSelected}
      aria-disabled={disabled}
      aria-label={accessibilityLabel ?? (isText ? label : '')}
      testID={automationId}
      disabled={disabled}
      style={[styles.row, Boolean(subLabelText) && styles.rowFromTop, disabled && styles.disabled, style]}
      onFocus={onFocus}
      onPress={() => {
        // On phones a tap does not focus the checkbox, so `onFocus` is called explicitly.
        onFocus?.();
        onDebouncedSelect();
      }}
    >
      <Icon accessible={false} inline={inline} SvgIcon={isSelected ? mark.on : mark.off} />
      {isText ? (
        <Text
          style={[styles.text, Boolean(subLabelText) && styles.besideMark, inline && styles.inlineLabel, textStyle]}
          testID={automationIdTitle}
        >
          <Text style={[biggerLabelText && typography.paragraph, boldLabel && styles.bold]}>{label}</Text>
          {Boolean(subLabelText) && <Text style={typography.paragraph}>{`\n${subLabelText}`}</Text>}
        </Text>
      ) : (
        <View style={[styles.view, inline && styles.inlineLabel]}>{label}</View>
      )}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  rowFromTop: { alignItems: 'flex-start' },
  disabled: { opacity: 0.5 },
  text: { ...typography.meta, flexShrink: 1 },
  /** If the label has several lines, this aligns the first line with the checkbox mark. */
  besideMark: { marginTop: 11 },
  view: { flexShrink: 1 },
  inlineLabel: { marginTop: 0, marginLeft: 14 },
  bold: { fontWeight: 'bold' },
});
