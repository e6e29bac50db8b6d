import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { getItemMargin } from './itemMargin';

type Props = {
  label: string;
  active?: boolean;
  /** The item is sold out, so its label is struck through. */
  disabled?: boolean;
  itemWidth?: number;
  onPress?: () => void;
  testID?: string;
  doNotSelectDisabled?: boolean;
};

export function PickerItem({ label, active = false, disabled = false, itemWidth, ...props }: Props) {
  const tr = useTr();
  const { doNotSelectDisabled = false } = props;
  const look = doNotSelectDisabled ? HorizontalPickerVariantStyles : HorizontalPickerStyles;
  const isError = active && disabled;
  const spoken = tr.string(trKeys.ImageAltText.SELECT, { item: label });
  return (
    <Touchable
      role="radio"
      aria-checked={active}
      aria-disabled={disabled && doNotSelectDisabled}
      aria-label={disabled ? `${spoken}, ${tr.string(trKeys.ProductDisplay.SOLD_OUT)}` : spoken}
      testID={props.testID}
      onPress={props.onPress}
    >
      <View
        style={[
          look.item,
          { minWidth: itemWidth },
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
    </Touchable>
  );
}

const boxStyle = {
  minHeight: 44,
  alignItems: 'center',
  justifyContent: 'center',
  borderWidth: 1,
  borderColor: palette.black,
  backgroundColor: palette.white,
} as const;
const textStyle = { ...typography.header3, letterSpacing: 0, textAlign: 'center' } as const;
const strikethroughStyle = { position: 'absolute', top: '50%', left: 0, right: 0, height: 2, marginTop: -1 } as const;
const activeBoxStyle = { borderColor: palette.black, backgroundColor: palette.darkBlue };
const windowWidth = device.window().width;

/**
 * Returns the space between two boxes, in points. The value 16 is intentional: with 20, the row would end exactly
 * between two boxes on a narrow phone, as if there were no more boxes.
 */
export const getBoxMargin = (isVariant = false) => getItemMargin(windowWidth, isVariant ? 16 : 28);

export const HorizontalPickerStyles = StyleSheet.create({
  item: { ...boxStyle, paddingTop: 3, marginRight: getBoxMargin() },
  itemActive: activeBoxStyle,
  itemDisabled: { borderColor: palette.black, backgroundColor: palette.white },
  itemError: { backgroundColor: palette.darkBlue },
  label: { minWidth: 30 },
  text: textStyle,
  textActive: { color: palette.white },
  textDisabled: { color: palette.black },
  textError: { color: palette.white },
  strikethrough: { ...strikethroughStyle, backgroundColor: palette.black },
  strikethroughActive: { backgroundColor: palette.white },
});

const HorizontalPickerVariantStyles = StyleSheet.create({
  item: { ...boxStyle, paddingTop: 2, marginRight: getBoxMargin(true) },
  itemActive: activeBoxStyle,
  itemDisabled: { borderColor: palette.outlinedGrey, backgroundColor: palette.white },
  itemError: { borderColor: palette.outlinedGrey, backgroundColor: palette.transparent },
  label: { minWidth: 30 },
  text: textStyle,
  textActive: { color: palette.white },
  textDisabled: { color: palette.outlinedGrey },
  textError: { color: palette.outlinedGrey },
  strikethrough: { ...strikethroughStyle, backgroundColor: palette.outlinedGrey },
  strikethroughActive: { backgroundColor: palette.outlinedGrey },
});
