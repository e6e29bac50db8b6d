import type { ComponentProps } from 'react';
import { type Drawing, type DrawingProps, imgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import {
  ActivityIndicator,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { buttonLooks, CTAButtonPreset, CTAButtonStyles, getEffectivePreset } from './ctaLooks';
import { Touchable } from './Touchable';

/** Screen readers announce the title. A button without a title needs an `accessibilityLabel`. */
type LabelProps = { title: string; accessibilityLabel?: string } | { title?: string; accessibilityLabel: string };

type Props = LabelProps &
  Omit<ComponentProps<typeof Touchable>, 'onPress' | 'children' | 'style' | keyof LabelProps> & {
    preset?: CTAButtonPreset;
    /** Shown after the title, in the same line. */
    secondTitle?: string;
    subText?: string;
    subTextStyle?: StyleProp<TextStyle>;
    icon?: ImageSourcePropType;
    svgIcon?: Drawing;
    iconStyle?: StyleProp<ImageStyle & ViewStyle>;
    svgIconStyle?: DrawingProps;
    /** Image resources (numbers) or SVG drawings. */
    rightIcons?: (number | Drawing)[];
    rightIconsStyle?: StyleProp<ImageStyle & ViewStyle>;
    onDebouncedPress?: () => unknown;
    onDebouncedPressWhenDisabled?: () => unknown;
    disabled?: boolean;
    loading?: boolean;
    automationId?: string;
    automationIdTitle?: string;
    style?: StyleProp<ViewStyle>;
    titleStyle?: StyleProp<TextStyle>;
    textContainerStyle?: StyleProp<ViewStyle>;
  };

export function CTAButton({
  preset,
  title,
  secondTitle,
  subText,
  subTextStyle,
  accessibilityLabel = title,
  accessibilityHint,
  icon,
  svgIcon: SvgIcon,
  iconStyle,
  svgIconStyle,
  rightIcons = [],
  rightIconsStyle,
  onDebouncedPress,
  onDebouncedPressWhenDisabled,
  disabled = false,
  loading = false,
  automationId,
  automationIdTitle,
  style,
  titleStyle,
  textContainerStyle,
  ...touchable
}: Props) {
  const press = () => {
    if (disabled && onDebouncedPressWhenDisabled) onDebouncedPressWhenDisabled();
    else if (!disabled && !loading) onDebouncedPress?.();
  };
  const effectivePreset = getEffectivePreset(preset, disabled);
  const look = buttonLooks[effectivePreset ?? CTAButtonPreset.secondary];
  return (
    <Touchable
      {...touchable}
      role="button"
      aria-label={accessibilityLabel?.toLowerCase()}
      accessibilityHint={accessibilityHint?.toLowerCase()}
      // A button that reacts to presses while it looks disabled must not be announced as disabled.
      disabled={disabled && !onDebouncedPressWhenDisabled}
      aria-busy={loading}
      testID={automationId}
      style={[CTAButtonStyles.button, look.button, style]}
      onPress={press}
    >
      {effectivePreset === CTAButtonPreset.primary && (
        <Image source={imgRes.primaryButtonBG} style={CTAButtonStyles.background} accessible={false} />
      )}
      {loading ? (
        <ActivityIndicator color={look.spinner} testID="loading" />
      ) : (
        <>
          {SvgIcon && <SvgIcon aria-hidden style={iconStyle} {...svgIconStyle} />}
          {icon !== undefined && <Image source={icon} style={iconStyle} />}
          <View style={[effectivePreset !== undefined && CTAButtonStyles.textColumn, textContainerStyle]}>
            {Boolean(title) && (
              <Text
                maxFontSizeMultiplier={look.maxFontScale}
                style={[CTAButtonStyles.title, look.title, titleStyle]}
                testID={automationIdTitle}
              >
                {title}
                {Boolean(secondTitle) && <Text style={look.secondTitle}>{secondTitle}</Text>}
              </Text>
            )}
            {Boolean(subText) && <Text style={[typography.meta, look.title, subTextStyle]}>{subText}</Text>}
          </View>
          {rightIcons.map((RightIcon, at) =>
            typeof RightIcon === 'number' ? (
              // biome-ignore lint/suspicious/noArrayIndexKey: the row of icons is fixed
              <Image key={at} source={RightIcon} style={[CTAButtonStyles.rightPicture, rightIconsStyle]} />
            ) : (
              // biome-ignore lint/suspicious/noArrayIndexKey: the row of icons is fixed
              <RightIcon key={at} {...(StyleSheet.flatten(rightIconsStyle) as DrawingProps)} />
            ),
          )}
        </>
      )}
    </Touchable>
  );
}
