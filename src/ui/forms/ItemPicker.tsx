import { type ComponentRef, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { getSpokenLabel } from '@/commerce/fieldHints';
import { fontFamily, palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { useTr } from '@/i18n';
import { device } from '@/platform/device';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { type FieldHandle, Touchable } from '@/ui/controls';
import { CustomPicker, type CustomPickerProps } from './CustomPicker';
import { useDescriptionProps } from './DefaultFieldTemplate';
import { SimpleDropDownPicker } from './SimpleDropDownPicker';
import { showPickerKeyboard } from './showPickerKeyboard';

export const ItemPickerStyles = StyleSheet.create({
  container: { borderBottomWidth: 1, borderBottomColor: palette.grey },
  pickerError: { borderBottomColor: palette.red },
  line: { minHeight: 52, justifyContent: 'flex-end' },
  labelPlaceHolder: {
    ...typography.meta,
    fontFamily: fontFamily.arial,
    color: palette.grey,
    marginBottom: 8,
  },
  selectedItemText: { ...typography.paragraph, marginBottom: 8 },
});

export type ItemPickerProps<Item> = CustomPickerProps<Item> & {
  ref?: Ref<FieldHandle>;
  label?: string;
  displayLabel?: boolean;
  /** Opens the picker in place of the keyboard instead of below the field. */
  showPickerAsKeyboard?: boolean;
  /** Uses a drop-down list on Android. The default is true in the Americas. */
  simpleDropDownPicker?: boolean;
  simpleDropDownPickerStyle?: StyleProp<ViewStyle>;
  simpleDropDownDirection?: 'TOP' | 'BOTTOM';
  errorMode?: boolean;
  onShowPicker?(): void;
  onFocus?(): void;
  /** Clears the choice when it changes to true. */
  resetPicker?: boolean;
  onResetPicker?(): void;
  pickerStyle?: StyleProp<ViewStyle>;
  selectedItemTextStyle?: StyleProp<TextStyle>;
  automationId?: string;
};

const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/** Shows the selected item, and opens a picker when pressed. */
export function ItemPicker<Item>({
  ref,
  label,
  displayLabel = true,
  showPickerAsKeyboard = false,
  simpleDropDownPicker = isVka,
  simpleDropDownPickerStyle,
  simpleDropDownDirection,
  errorMode = false,
  onShowPicker,
  onFocus,
  resetPicker = false,
  onResetPicker,
  pickerStyle,
  selectedItemTextStyle,
  automationId,
  ...choice
}: ItemPickerProps<Item>) {
  const tr = useTr();
  const messages = useDescriptionProps();
  const { items, selectedItem, labelExtractor, onItemChange, mode = isVka ? 'dropdown' : 'dialog' } = choice;
  const [isExpanded, setIsExpanded] = useState(false);
  const line = useRef<ComponentRef<typeof Touchable>>(null);
  const hasOwnList = device.os === 'android' && simpleDropDownPicker;

  const showPicker = async () => {
    onFocus?.();
    // Waits until the keyboard of the previous field has closed.
    await wait(100);
    if (items.length === 0) return;
    onShowPicker?.();
    if (!showPickerAsKeyboard) return setIsExpanded((was) => !was);
    // `onItemChange` has already reported each choice, so it does not matter how the picker was closed.
    await showPickerKeyboard({ ...choice, mode }).catch(() => {});
    line.current?.focus();
  };
  useImperativeHandle(ref, () => ({
    focus: () => {
      if (!hasOwnList && !isExpanded) void showPicker();
    },
    measureLayout: (...place) => line.current?.measureLayout(...place),
    // `isFocused` makes the form scroll to the field, so that the list below it is visible.
    ...(hasOwnList && { isFocused: () => true }),
  }));

  const wasReset = useRef(resetPicker);
  const reset = useEffectEvent(() => {
    setIsExpanded(false);
    onItemChange('', 0);
    onResetPicker?.();
  });
  useEffect(() => {
    if (resetPicker && !wasReset.current) reset();
    wasReset.current = resetPicker;
  }, [resetPicker]);

  const spoken = getSpokenLabel(tr, label, choice.languageOverride);
  const title = displayLabel && <Text style={ItemPickerStyles.labelPlaceHolder}>{label}</Text>;
  if (hasOwnList)
    return (
      <View>
        {title}
        <SimpleDropDownPicker
          {...choice}
          ref={line}
          mode={mode}
          accessibilityLabel={spoken}
          simpleDropDownPickerStyle={simpleDropDownPickerStyle}
          simpleDropDownDirection={simpleDropDownDirection}
          automationId={automationId}
          onOpen={onFocus}
        />
      </View>
    );
  const selectedLabel = selectedItem ? labelExtractor(selectedItem) : '';
  return (
    <View style={[ItemPickerStyles.container, errorMode && ItemPickerStyles.pickerError, pickerStyle]}>
      <Touchable
        {...messages}
        ref={line}
        role="spinbutton"
        aria-label={spoken}
        aria-valuetext={selectedLabel}
        testID={automationId}
        style={ItemPickerStyles.line}
        onPress={showPicker}
      >
        {title}
        {!isExpanded && <Text style={[ItemPickerStyles.selectedItemText, selectedItemTextStyle]}>{selectedLabel}</Text>}
      </Touchable>
      {isExpanded && <CustomPicker {...choice} mode={mode} dismiss={showPicker} />}
    </View>
  );
}
