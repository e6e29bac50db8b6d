import { device } from '@/platform/device';
import { type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import {
  generateBorderStyles,
  generateDimensionalStyles,
  generateFlexStyles,
  generatePositionStyle,
  generateRoundedStyles,
  generateShadowStyle,
  generateSpacingStyles,
} from '../styles/generators';
import type { StyleProps } from '../styles/props';
import { getIconSize } from '../styles/tokens';
import { getColor } from '../theme/getColor';
import type { ButtonMode, ColorVariant } from '../theme/lists';
import type { ResolvedTheme } from '../theme/ThemeProvider';
import type { Theme } from '../theme/vellsTheme';

export type IconSize = keyof Theme['iconSize'] | number;

export type IconStyleProps = StyleProps & {
  block?: boolean;
  borderless?: boolean;
  disabled?: boolean;
  /** In pixels, or a name from the theme. Makes the box a square that has room for the icon and its padding. */
  iconSize?: IconSize;
  /** Aligns the icon with a line of text that is `lineHeight` high. */
  inline?: boolean;
  mode?: ButtonMode;
  size?: IconSize;
  style?: StyleProp<ViewStyle>;
  variant?: ColorVariant;
};

type IconSizeProps = Pick<IconStyleProps, 'w' | 'h' | 'size'>;

export function getIconDimensions({ w, h, size = 'default' }: IconSizeProps, theme: Pick<ResolvedTheme, 'iconSize'>) {
  if (w || h) return { width: Number(w ?? h), height: Number(h ?? w) };
  const side = typeof size === 'string' ? (getIconSize(theme.iconSize, size) ?? 0) : Number(size);
  return { width: side, height: side };
}

/** Returns the offset that centres an icon in its line of text. */
export function getIconOffset(iconHeight: number, lineHeight: number, position: 'inline' | 'start' | 'end' = 'inline') {
  const offset = -(iconHeight - lineHeight) / 2;
  return { top: offset, ...(position === 'start' && { left: offset }), ...(position === 'end' && { right: offset }) };
}

const defaults = {
  direction: 'column',
  align: 'center',
  justify: 'center',
  alignSelf: 'flex-start',
  position: 'relative',
  px: 'md',
  py: 'sm',
  rounded: 'none',
  shadow: 0,
} as const;

/** Returns the side length of a square that has room for the icon and its padding. */
function getSquareSize(iconSize: IconSize, props: IconStyleProps, theme: ResolvedTheme) {
  const { paddingVertical = 10, paddingHorizontal = 10 } = generateSpacingStyles(props, theme.spacing);
  return 2 * Number(paddingVertical || paddingHorizontal) + (getIconSize(theme.iconSize, iconSize) ?? 0);
}

export function getStyle(theme: ResolvedTheme, iconProps: IconStyleProps) {
  const { height } = getIconDimensions(iconProps, theme);
  const isSquare = !iconProps.w && !iconProps.h && iconProps.iconSize;
  const side = isSquare ? getSquareSize(isSquare, iconProps, theme) : undefined;
  const props = side === undefined ? iconProps : { ...iconProps, w: side, h: side };
  const all = { ...defaults, ...props };
  const { mode, variant } = props;
  const isPlain = mode === 'outline' || (mode === 'default' && !variant);

  const container: ViewStyle = {
    alignItems: 'center',
    alignSelf: props.alignSelf,
    justifyContent: 'center',
    ...generateDimensionalStyles(props),
    ...generatePositionStyle(props),
    ...(props.inline && { top: getIconOffset(height, props.lineHeight ?? height).top }),
    ...generateShadowStyle(props, theme),
    ...generateSpacingStyles(props, theme.spacing),
    ...generateBorderStyles(props),
    ...generateRoundedStyles(props, theme.borderRadius),
    ...StyleSheet.flatten(props.style),
  };
  const button: ViewStyle = {
    overflow: device.os === 'ios' ? 'visible' : 'hidden',
    zIndex: props.zIndex ?? 2,
    opacity: all.disabled ? 0.7 : (props.opacity ?? 1),
    backgroundColor: isPlain ? 'transparent' : getColor(props.bg),
    ...generateFlexStyles(all),
    ...generateBorderStyles(props),
    ...generateDimensionalStyles(props),
    ...generatePositionStyle(all),
    ...generateShadowStyle(all, theme),
    ...generateSpacingStyles(all, theme.spacing),
    ...generateRoundedStyles(all, theme.borderRadius),
    ...(props.block && { alignSelf: 'stretch' }),
    ...(!props.borderless && { overflow: 'hidden' }),
  };
  return { container, button, icon: {}, image: {} };
}
