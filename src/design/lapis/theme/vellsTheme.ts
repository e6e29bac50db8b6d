import { fonts, vellsThemeFontResolver } from './fonts';
import { color } from './scheme';

const createShadow = (height: number, shadowOpacity: number, shadowRadius: number, elevation: number) => ({
  shadowOffset: { width: 0, height },
  shadowOpacity,
  shadowRadius,
  elevation,
});

export const vellsTheme = {
  name: 'vells',
  borderRadius: { none: 0, xs: 2, sm: 4, md: 6, lg: 8, xl: 12, xxl: 16, pill: 800, circle: 99999 },
  color,
  fonts,
  fontResolver: vellsThemeFontResolver,
  iconSize: { xxs: 11, xs: 13, sm: 14, md: 16, lg: 20, fab: 24, default: 44 },
  shadowColor: '#000',
  shadow: {
    none: {},
    xs: createShadow(1, 0.18, 1, 1),
    sm: createShadow(2, 0.23, 2.62, 4),
    md: createShadow(4, 0.3, 4.65, 8),
    lg: createShadow(6, 0.37, 7.49, 12),
    xl: createShadow(8, 0.44, 10.32, 16),
    xxl: createShadow(10, 0.51, 13.16, 20),
  },
  spacing: {
    none: 0,
    xs: 5,
    sm: 10,
    md: 20,
    lg: 30,
    xl: 40,
    '2xl': 50,
    '3xl': 60,
    '-xs': -5,
    '-sm': -10,
    '-md': -20,
    '-lg': -30,
    '-xl': -40,
    '-2xl': -50,
    '-3xl': -60,
  },
};

export type Theme = typeof vellsTheme;

/** The themes by name. The first is the default. */
export const themes = { vells: vellsTheme };
