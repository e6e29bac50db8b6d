import { palette, typography } from '@/design/theme';
import { device } from '@/platform/device';
import { StyleSheet, Text, TouchableWithoutFeedback, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { usePress } from '@/ui/controls';
import { itemMargin } from './itemMargin';

type Props = {
  label: string;
  active?: boolean;
  disabled?: boolean;
  itemWidth?: number;
  accessibilityLabel?: string;
  onPress?: () => void;
  testID?: string;
  doNotSelectDisabled?: boolean;
};

export function PickerItem({
  label,
  active = false,
  disabled = false,
  itemWidth,
  doNotSelectDisabled,
  ...props
}: Props) {
  const press = usePress(props.onPress);
  const look = doNotSelectDisabled ? HorizontalPickerVariantStyles : HorizontalPickerStyles;
  const isError = active && disabled;
  return (
    <TouchableWithoutFeedback
      accessibilityRole="combobox"
      accessibilityLabel={props.accessibilityLabel}
      accessibilityState={{ selected: active }}
      testID={props.testID}
      onPress={press}
    >
      <View
        style={[
          look.item,
          { width: itemWidth },
          active && look.itemActive,
          disabled && look.itemDisabled,
          isError && look.itemError,
        ]}
        testID={format(automation.id.EditMySizeScreen.Value, { index: label })}
      >
        <View style={look.label}>
          <Text
            style={[look.text, active && look.textActive, disabled && look.textDisabled, isError && look.textError]}
          >
            {label}
          </Text>
          {disabled && <View style={[look.strikethrough, active && look.strikethroughActive]} />}
        </View>
      </View>
    </TouchableWithoutFeedback>
  );
}

const box = {
  height: 44,
  alignItems: 'center',
  justifyContent: 'center',
  borderWidth: 1,
  borderColor: palette.black,
  backgroundColor: palette.white,
} as const;
const text = { ...typography.header3, letterSpacing: 0, textAlign: 'center' } as const;
const strike = { position: 'absolute', top: 9, left: 0, right: 0, height: 2 } as const;
const active = { borderColor: palette.black, backgroundColor: palette.darkBlue };
const windowWidth = device.window().width;

export const HorizontalPickerStyles = StyleSheet.create({
  item: { ...box, paddingTop: 3, marginRight: itemMargin(windowWidth, 28) },
  itemActive: active,
  itemDisabled: { borderColor: palette.black, backgroundColor: palette.white },
  itemError: { backgroundColor: palette.darkBlue },
  label: { minWidth: 30 },
  text,
  textActive: { color: palette.white },
  textDisabled: { color: palette.black },
  textError: { color: palette.white },
  strikethrough: { ...strike, backgroundColor: palette.black },
  strikethroughActive: { backgroundColor: palette.white },
});

const HorizontalPickerVariantStyles = StyleSheet.create({
  item: { ...box, paddingTop: 2, marginRight: itemMargin(windowWidth, 20) },
  itemActive: active,
  itemDisabled: { borderColor: palette.outlinedGrey, backgroundColor: palette.white },
  itemError: { borderColor: palette.outlinedGrey, backgroundColor: palette.transparent },
  label: { minWidth: 30 },
  text,
  textActive: { color: palette.white },
  textDisabled: { color: palette.outlinedGrey },
  textError: { color: palette.outlinedGrey },
  strikethrough: { ...strike, backgroundColor: palette.outlinedGrey },
  strikethroughActive: { backgroundColor: palette.outlinedGrey },
});
