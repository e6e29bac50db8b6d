import { createContext, type ReactNode, useContext } from 'react';
import type { ColorMode, ColorVariant } from './lists';
import type { ColorScheme } from './scheme';
import { type Theme, themes } from './vellsTheme';

/** A theme with the colours of a single mode and variant. */
export type ResolvedTheme = Omit<Theme, 'color'> & { color: ColorScheme };
export type RootTheme = { theme: Theme; mode: ColorMode; variant: ColorVariant };

/** Both contexts are empty outside a provider. */
export const RootThemeContext = createContext({} as RootTheme);
export const ThemeContext = createContext({} as { theme: ResolvedTheme });

/** An unknown mode falls back to light, an unknown variant to the default one. */
export const resolveTheme = ({ theme, mode, variant }: RootTheme): ResolvedTheme => {
  const schemes = theme.color[mode] ?? theme.color.light;
  return { ...theme, color: schemes[variant] ?? schemes.default };
};

type Props = Partial<RootTheme> & { children?: ReactNode };

export function ThemeProvider({ theme = themes.vells, mode = 'light', variant = 'default', children }: Props) {
  if (!children) return null;
  const root = { theme, mode, variant };
  return (
    <RootThemeContext value={root}>
      <ThemeContext value={{ theme: resolveTheme(root) }}>{children}</ThemeContext>
    </RootThemeContext>
  );
}

export const useRootTheme = () => useContext(RootThemeContext);
export const useTheme = () => useContext(ThemeContext);

/**
 * Sets another mode or variant for a part of the tree. A missing variant means the default one, not the surrounding
 * one.
 */
export function ThemeColorProvider({ mode, variant, children }: Omit<Props, 'theme'>) {
  const root = useRootTheme();
  return (
    <ThemeProvider theme={root.theme} mode={mode || root.mode} variant={variant}>
      {children}
    </ThemeProvider>
  );
}

/**
 * For components that give their children another mode or variant: returns the props for `ThemeColorProvider`, and the
 * theme for the component itself.
 */
export function useChildTheme({ mode, variant }: { mode?: ColorMode; variant?: ColorVariant | 'inherit' }) {
  const root = useRootTheme();
  const childMode = mode ?? root.mode;
  return {
    mode: childMode,
    variant: variant === 'inherit' ? (root.variant ?? 'default') : variant,
    theme: resolveTheme({ ...root, mode: childMode }),
  };
}
