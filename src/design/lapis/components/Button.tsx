import pick from 'lodash/pick';
import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, type PressableProps, type StyleProp, View, type ViewStyle } from '@/platform/ui';
import {
  generateBorderStyles,
  generateDimensionalStyles,
  generateFlexStyles,
  generatePositionStyle,
  generateRoundedStyles,
  generateShadowStyle,
  generateSpacingStyles,
  omitStyleProps,
} from '../styles/generators';
import { type StyleProps, textProps } from '../styles/props';
import { getIconSize } from '../styles/tokens';
import { type ButtonMode, type ColorVariant, type StateProps, themeStateProps } from '../theme/lists';
import { usePressableStyles, useThemeState } from '../theme/state';
import { type ResolvedTheme, useTheme } from '../theme/ThemeProvider';
import { Label } from './text';

export type ButtonProps = StyleProps &
  StateProps &
  Omit<PressableProps, 'children' | 'disabled' | 'style'> & {
    block?: boolean;
    borderless?: boolean;
    children?: ReactNode;
    label?: string;
    loaderColor?: string;
    loaderSize?: string | number;
    loading?: boolean;
    mode?: ButtonMode;
    prefix?: ReactNode;
    ripple?: boolean;
    rippleColor?: string;
    /** The style of the button's content, not of the button itself. */
    style?: StyleProp<ViewStyle>;
    suffix?: ReactNode;
    variant?: ColorVariant;
  };

const defaults = {
  mode: 'default',
  variant: 'default',
  loaderSize: '2xl',
  px: 'md',
  py: 'sm',
  rounded: 'none',
  shadow: 0,
  fontSize: 'lg',
  ripple: true,
  position: 'relative',
  align: 'center',
  justify: 'center',
  alignSelf: 'flex-start',
  direction: 'row',
} as const;

const ownPropNames = [
  ...themeStateProps,
  ...(['block', 'borderless', 'loaderColor', 'loaderSize', 'loading', 'mode', 'ripple', 'rippleColor'] as const),
  'variant' as const,
];

const buttonStyle = (theme: ResolvedTheme, props: ButtonProps): ViewStyle => {
  const isOutline = props.mode === 'outline';
  const borderWidth = isOutline ? Math.max(props.borderWidth ?? 1, 1) : props.borderWidth;
  return {
    zIndex: props.zIndex,
    backgroundColor: isOutline ? 'transparent' : props.bg,
    ...generateFlexStyles(props),
    ...generateBorderStyles({ ...props, borderWidth }),
    ...generateDimensionalStyles(props),
    ...generatePositionStyle(props),
    ...generateShadowStyle(props, theme),
    ...generateSpacingStyles(props, theme.spacing),
    ...generateRoundedStyles(props, theme.borderRadius),
    ...(props.block && { alignSelf: 'stretch' }),
    ...(!props.borderless && { overflow: 'hidden' }),
    opacity: props.disabled ? 0.5 : props.opacity,
  };
};

export function Button({ children, label, onPress, prefix, style, suffix, ...props }: ButtonProps) {
  const { theme } = useTheme();
  const all = { ...defaults, ...props };
  const colors = useThemeState('button', theme, all);
  const colored = { ...all, ...colors, borderColor: colors?.border };
  const feedback = usePressableStyles(theme, colored);
  const { align, block, direction, disabled, justify, loading } = all;

  const text = typeof children === 'string' ? children : label;
  const content = text ? (
    <Label fontWeight="bolder" {...pick(all, textProps)} color={colors?.fg}>
      {text}
    </Label>
  ) : (
    children
  );
  const loaderHeight = (getIconSize(theme.iconSize, all.loaderSize) ?? 0) * 1.2;
  const container: ViewStyle = {
    flexDirection: direction,
    alignItems: align,
    justifyContent: justify,
    position: 'relative',
  };
  const look = buttonStyle(theme, colored);
  return (
    <Pressable
      accessibilityRole="button"
      aria-busy={Boolean(loading)}
      aria-disabled={Boolean(disabled)}
      // The loading indicator replaces the text, so screen readers need the text as a label.
      accessibilityLabel={loading ? text : undefined}
      {...omitStyleProps(all, ownPropNames)}
      onPress={disabled || loading ? undefined : onPress}
      android_ripple={feedback.androidRipple}
      style={({ pressed }) => [look, pressed && feedback.underlayColor]}
    >
      <View style={[container, style, block && { width: '100%', alignSelf: 'stretch' }]}>
        {loading ? (
          <View aria-hidden style={{ alignItems: 'center', justifyContent: 'center', minHeight: loaderHeight }}>
            <ActivityIndicator {...feedback.activityIndicator} />
          </View>
        ) : (
          <>
            {prefix}
            {content}
            {suffix}
          </>
        )}
      </View>
    </Pressable>
  );
}
