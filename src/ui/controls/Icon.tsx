import type { Drawing, DrawingProps } from '@/design/resources';
import { helpers } from '@/design/theme';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Touchable } from './Touchable';

const { iconDefault, inlineIconDefault } = helpers;
const inlineIconOffset = (iconDefault.width - inlineIconDefault.width) / 2;

export const IconStyles = StyleSheet.create({
  icon: iconDefault,
  inlineIcon: inlineIconDefault,
  /** Centres an icon of the standard size in the smaller inline box. */
  offset: { left: -inlineIconOffset, top: -inlineIconOffset },
});

type Props = {
  source?: ImageSourcePropType;
  /** Takes precedence over `source`. */
  SvgIcon?: Drawing;
  SvgIconProps?: DrawingProps;
  /** Makes the icon a button. */
  onDebouncedPress?: () => unknown;
  disabled?: boolean;
  /** Makes the icon take up only as much space in a text line as a letter. Its touch area keeps its size. */
  inline?: boolean;
  style?: StyleProp<ImageStyle & ViewStyle>;
  automationId?: string;
  accessible?: boolean;
  accessibilityLabel?: string;
  accessibilityHint?: string;
};

export function Icon({
  source,
  SvgIcon,
  SvgIconProps,
  onDebouncedPress,
  disabled,
  inline = false,
  style,
  automationId,
  accessible = true,
  accessibilityLabel,
  accessibilityHint,
}: Props) {
  const iconStyle = [IconStyles.icon, style];
  const boxStyle = [IconStyles.icon, inline && IconStyles.offset];
  // SVG drawings have accessibility labels of their own. If the caller sets a label, the drawing is hidden from screen
  // readers, so that only one label is read out.
  const isDrawingHidden = !accessible || accessibilityLabel !== undefined;
  const icon = SvgIcon ? (
    <SvgIcon style={iconStyle} {...(isDrawingHidden && { 'aria-hidden': true, accessible: false })} {...SvgIconProps} />
  ) : (
    source !== undefined && (
      <Image source={source} style={iconStyle} accessible={false} accessibilityIgnoresInvertColors />
    )
  );
  const shared = { accessible, 'aria-label': accessibilityLabel, accessibilityHint, testID: automationId };
  const box = onDebouncedPress ? (
    <Touchable {...shared} role="button" disabled={disabled} style={boxStyle} onPress={onDebouncedPress}>
      {icon}
    </Touchable>
  ) : (
    <View {...shared} role={accessible ? 'img' : undefined} style={inline && boxStyle}>
      {icon}
    </View>
  );
  return inline ? <View style={IconStyles.inlineIcon}>{box}</View> : box;
}
