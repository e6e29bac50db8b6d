import { StyleSheet, type ViewStyle } from '@/platform/ui';
import {
  generateBorderStyles,
  generateDimensionalStyles,
  generateFlexStyles,
  generateRoundedStyles,
  generateShadowStyle,
  generateSpacingStyles,
} from '../styles/generators';
import type { BackgroundProps, BorderProps, RoundedProps, ShadowProps } from '../styles/props';
import { type StateProps, themeStateProps } from '../theme/lists';
import type { ResolvedTheme } from '../theme/ThemeProvider';
import { type BoxStyle, boxStyle, fillStyle } from './boxStyle';

export type SurfaceStyle = BoxStyle & BorderProps & RoundedProps & ShadowProps & BackgroundProps;

/** Returns the theme's colours for the card's state. Colours in the card's props take precedence. */
export function cardColorStyles(theme: ResolvedTheme, props: SurfaceStyle & StateProps) {
  const state = themeStateProps.find((name) => props[name]) ?? 'active';
  const { bg, fg, border, link, accent, muted } = theme.color.card[state];
  return {
    card: {
      backgroundColor: props.bg ?? bg,
      borderColor: props.borderColor ?? border,
      color: props.color ?? fg,
    },
    link: { color: link.fg },
    accent: { color: accent.fg },
    muted: { color: muted.fg },
  };
}

export function cardStyle(theme: ResolvedTheme, props: SurfaceStyle & StateProps) {
  const { card, ...texts } = cardColorStyles(theme, props);
  const { backgroundColor, borderColor } = card;
  const box: ViewStyle = {
    ...boxStyle(theme, { ...props, style: undefined, fill: false }),
    ...generateBorderStyles(props),
    ...generateRoundedStyles(props, theme.borderRadius),
    ...generateShadowStyle(props, theme),
    ...{ backgroundColor, borderColor },
    ...StyleSheet.flatten(props.style),
    ...(props.fill && { backgroundColor: backgroundColor ?? 'transparent', ...fillStyle(props) }),
  };
  return { box, ...texts, image: generateRoundedStyles(props, theme.borderRadius) };
}

export function videoBackgroundStyle(theme: ResolvedTheme, props: SurfaceStyle) {
  const size = generateDimensionalStyles(props);
  const rounded = generateRoundedStyles(props, theme.borderRadius);
  const over: ViewStyle = StyleSheet.absoluteFill;
  const container: ViewStyle = {
    ...generateBorderStyles(props),
    ...generateFlexStyles(props),
    ...rounded,
    ...generateShadowStyle(props, theme),
    ...generateSpacingStyles(props, theme.spacing),
    ...size,
    ...StyleSheet.flatten(props.style),
    ...(props.fill && over),
  };
  return {
    container,
    videoWrapper: { ...size, ...over },
    video: { ...size, ...over, ...rounded, ...fillStyle(props) },
  };
}
