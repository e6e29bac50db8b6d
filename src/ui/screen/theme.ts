import { createContext } from 'react';

/** The theme of a screen. Light means dark text on a light background, and dark means the opposite. */
export const ScreenTheme = { light: 1, dark: 2 } as const;
export type ScreenTheme = (typeof ScreenTheme)[keyof typeof ScreenTheme];

export const AdaptiveThemeContext = createContext<{ theme: ScreenTheme; detect: () => void }>({
  theme: ScreenTheme.light,
  detect: () => {},
});
