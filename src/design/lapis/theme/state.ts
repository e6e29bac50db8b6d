import get from 'lodash/get';
import { getIconSize } from '../styles/tokens';
import { darken, withOpacity } from './colorMath';
import { getColor } from './getColor';
import { type ColorVariant, type StateProps, type ThemeState, themeStateProps } from './lists';
import type { ColorTriple } from './scheme';
import type { ResolvedTheme } from './ThemeProvider';

type ComponentFamily = 'button' | 'card' | 'form' | 'muted' | 'solid';
type ThemeStateProps = StateProps & { variant?: ColorVariant; mode?: string };

/** Returns the colours of a component family for the state that is set in the props. */
export function useThemeState(
  family: ComponentFamily,
  theme: ResolvedTheme | undefined,
  props: ThemeStateProps,
): ColorTriple | undefined {
  if (!theme) throw new Error("There's no theme!");
  const state: ThemeState = themeStateProps.find((name) => props[name] === true) ?? 'active';
  const { variant = 'default', mode } = props;
  const paths: Record<ComponentFamily, (string | undefined)[]> = {
    button: [mode, variant, state],
    card: [state],
    form: [mode, state],
    muted: [variant, state],
    solid: [variant, state],
  };
  const find = (path: (string | undefined)[]) =>
    get(
      theme.color[family],
      path.filter((step) => step !== undefined),
    );
  const color = find(paths[family] ?? ['base']);
  return color ?? (family === 'button' && !mode ? find(['default', variant, state]) : undefined);
}

type PressableStyleProps = {
  bg?: string;
  fg?: string;
  borderless?: boolean;
  disabled?: boolean;
  loading?: boolean;
  loaderColor?: string;
  loaderSize?: string | number;
  ripple?: boolean;
  rippleColor?: string;
};

/** Returns the colours of a pressed button, and the size and colour of its loading indicator. */
export function usePressableStyles(theme: ResolvedTheme, props: PressableStyleProps) {
  const { bg, fg = 'transparent', borderless = false, disabled, loading, loaderColor, loaderSize } = props;
  const rippleColor = getColor(props.rippleColor) ?? fg;
  return {
    underlayColor: disabled || loading ? undefined : { backgroundColor: bg ? darken(bg, 0.2) : getColor('gray', 200) },
    androidRipple: props.ripple ? { color: withOpacity(rippleColor, disabled ? 0 : 0.2), borderless } : undefined,
    activityIndicator: loading
      ? { size: getIconSize(theme.iconSize, loaderSize), color: loaderColor ? getColor(loaderColor) : fg }
      : undefined,
  };
}

type TextColorProps = { disabled?: boolean; accent?: boolean; muted?: boolean; color?: string };

/** Returns the colour of a text or a line from its props, or else from the theme. */
export function resolveColorFromProps(props: TextColorProps, theme: ResolvedTheme, key: 'fg' | 'bg' | 'border' = 'fg') {
  const card = theme.color.card[props.disabled ? 'disabled' : 'active'];
  if (props.accent) return get(card.accent, key);
  if (props.muted) return get(card.muted, key);
  return props.color ? getColor(props.color) : card[key];
}
