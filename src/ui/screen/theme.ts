import { createContext } from 'react';

/** Of a screen: dark letters on a light ground, or the other way round. */
export const ScreenTheme = { light: 1, dark: 2 } as const;
export type ScreenTheme = (typeof ScreenTheme)[keyof typeof ScreenTheme];

export const AdaptiveThemeContext = createContext<{ theme: ScreenTheme; detect: () => void }>({
  theme: ScreenTheme.light,
  detect: () => {},
});
