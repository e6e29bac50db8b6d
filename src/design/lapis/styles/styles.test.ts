import {
  generateBackgroundStyles,
  generateBorderStyles,
  generateDimensionalStyles,
  generateFontStyles,
  generateShadowStyle,
  generateSpacingStyles,
  generateTextStyles,
  getIconSize,
  getThemeProperty,
  getThemePropertyKeys,
  omitStyleProps,
  resolveDimensions,
  vellsTheme,
} from '@/design/lapis';
import { device } from '@/platform/device';

const { spacing, iconSize } = vellsTheme;

test.each([
  [
    generateSpacingStyles({ px: 'md', mt: '-sm', p: '12' as never, m: 'auto', mb: 7 }, spacing),
    { paddingHorizontal: 20, marginTop: -10, padding: 12, margin: 'auto', marginBottom: 7 },
  ],
  [generateDimensionalStyles({ w: '50%', h: 'md' as never, minH: 4 }), { width: '50%', height: 'md', minHeight: 4 }],
  [generateBorderStyles({ borderWidth: 2, borderColor: 'brand' }), { borderWidth: 2, borderColor: 'brand' }],
  [
    generateShadowStyle({ shadow: 'md' }, vellsTheme),
    {
      shadowOffset: { width: 0, height: 4 },
      shadowOpacity: 0.3,
      shadowRadius: 4.65,
      elevation: 8,
      shadowColor: '#000',
    },
  ],
  [generateShadowStyle({ shadow: 0 }, vellsTheme), {}],
  [generateShadowStyle({ shadow: 'none' }, vellsTheme), { shadowColor: '#000' }],
  [
    generateBackgroundStyles({ bg: 'white', bgImg: 'https://a/b.png', bgMode: 'contain' }),
    { backgroundColor: 'rgb(255, 255, 255)', source: { uri: 'https://a/b.png' }, resizeMode: 'contain' },
  ],
  [
    generateTextStyles(
      { textAlign: 'center', textShadowColor: 'black', textShadowOffset: 2, textShadowRadius: 'sm' },
      vellsTheme,
    ),
    {
      textAlign: 'center',
      textShadowColor: 'rgb(16, 17, 18)',
      textShadowOffset: { width: 2, height: 2 },
      textShadowRadius: 4,
    },
  ],
])('converts props to a style: case %#', (style, expected) => expect(style).toEqual(expected));

test.each([
  [{ fontFamily: 'heading', fontSize: 'h2', fontWeight: 'bold' }, ['Interstate-Bold', 24, 28, 1.5, 'bold']],
  [{ fontFamily: 'form', fontSize: 'h2' }, ['Arial', 16, 24, 1, 'normal']],
  [{ fontFamily: 'heading', fontSize: 'none' }, ['Interstate-Bold', 32, 40, 2.5, 'normal']],
  [{ fontFamily: 'form', fontWeight: 'light' }, ['Arial', undefined, 24, 0, '300']],
  [{ fontFamily: 'Own', fontSize: 13, lineHeight: 15 }, ['Own', 13, 15, 0, 'normal']],
] as const)('determines the font for %j', (props, expected) => {
  const { fontFamily, fontSize, lineHeight, letterSpacing, fontWeight } = generateFontStyles(props, vellsTheme);
  expect([fontFamily, fontSize, lineHeight, letterSpacing, fontWeight]).toEqual(expected);
});

test('names from the theme are replaced with their values', () => {
  expect([getThemeProperty(spacing, '2xl'), getThemeProperty(spacing, 15)]).toEqual([50, 15]);
  expect([getThemeProperty<string | number>(spacing, 'no', 8), getThemeProperty(spacing, 'no')]).toEqual([8, 'no']);
  expect([getIconSize(iconSize, 'fab'), getIconSize(iconSize, 30)]).toEqual([24, 30]);
  expect([getIconSize(iconSize, '2xl'), getIconSize(iconSize, '2xl', 18)]).toEqual([20, 18]);
  expect(getThemePropertyKeys('borderRadius')).toContain('pill');
  expect(getThemePropertyKeys('no.such')).toEqual([]);
});

test('dimensions default to the window, minus the insets', () => {
  const { width, height } = device.window();
  expect(resolveDimensions({ w: 0 })).toEqual({ width, height });
  expect(resolveDimensions({ w: '50%', h: '12' as never })).toEqual({ width: '50%', height: '12' });
  expect(resolveDimensions({ inset: { top: 20, bottom: 30 } })).toEqual({ width, height: height - 50 });
  expect(resolveDimensions({ w: 200, inset: { top: 20, bottom: 30 } })).toEqual({ width: 200, height: height - 50 });
  expect(resolveDimensions({ h: '50%', inset: { all: 10 } })).toEqual({ width: width - 20, height: height / 2 - 20 });
});

test('removes style props and the given names', () =>
  expect(omitStyleProps({ px: 'md', testID: 'a', muted: true, mode: 'dark' }, ['mode'], 'muted')).toEqual({
    testID: 'a',
  }));
