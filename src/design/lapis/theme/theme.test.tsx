import { render, screen } from '@testing-library/react-native';
import {
  type ColorMode,
  type ColorVariant,
  color,
  getColor,
  resolveColorFromProps,
  ThemeColorProvider,
  ThemeProvider,
  useChildTheme,
  usePressableStyles,
  useTheme,
  useThemeState,
  vellsTheme,
  vellsThemeFontResolver,
} from '@/design/lapis';
import { Text } from '@/platform/ui';
import { resolveTheme } from './ThemeProvider';

const getTheme = (mode: ColorMode, variant: ColorVariant = 'default') =>
  resolveTheme({ theme: vellsTheme, mode, variant });

test.each([
  [
    'light brand button',
    color.light.default.solid.brand.active,
    ['rgb(194, 23, 52)', 'rgb(255, 255, 255)', 'rgb(194, 23, 52)'],
  ],
  [
    'dark brand button',
    color.dark.default.solid.brand.active,
    ['rgb(209, 81, 104)', 'rgb(31, 33, 35)', 'rgb(209, 81, 104)'],
  ],
  [
    'brand button on the brand background',
    color.light.brand.solid.brand.active,
    ['rgb(189, 21, 48)', 'rgb(249, 232, 235)', 'rgb(189, 21, 48)'],
  ],
  ['light card', color.light.default.card.active, ['#fff', '#101112', '#101112']],
  ['inverted, disabled', color.light.default.solid.inverted.disabled, ['#292A2B', '#E8E8E8', '#292A2B']],
  ['default, disabled, dark', color.dark.default.solid.default.disabled, ['#292A2B', '#E8E8E8', '#E8E8E8']],
  ['outline', color.light.default.button.outline.default.active, ['#fff', '#101112', '#101112']],
  [
    'outline in a colour',
    color.light.default.button.outline.primary.active,
    ['#fff', 'rgb(20, 44, 87)', 'rgb(20, 44, 87)'],
  ],
])('calculates the colours of the theme: %s', (_, { bg, fg, border }, expected) =>
  expect([bg, fg, border]).toEqual(expected),
);

test('the text colours on a card depend on its mode and its state', () => {
  const { light, dark } = color;
  expect(light.default.card.active).toMatchObject({
    muted: { fg: 'rgb(91, 91, 92)' },
    link: { fg: 'rgb(16, 17, 18)' },
  });
  expect(dark.default.card.active).toMatchObject({
    muted: { fg: 'rgb(170, 170, 170)' },
    link: { fg: 'rgb(31, 33, 35)' },
  });
  expect(light.default.card.selected).toMatchObject({ bg: '#007bff', link: { fg: 'rgb(16, 132, 255)' } });
});

test.each([
  [['brand'], 'rgb(194, 23, 52)'],
  [['gray', 200], 'rgb(209, 209, 209)'],
  [['black', 0.25], 'rgba(16, 17, 18, 0.25)'],
  [['white', 500, 0.5], 'rgba(255, 255, 255, 0.5)'],
  [['teal', '50'], 'rgb(234, 241, 245)'],
  [['#949494', 300], '#949494'],
  [['hsl(120, 50%, 50%)'], 'hsl(120, 50%, 50%)'],
  [['pink'], undefined],
] as [Parameters<typeof getColor>, string | undefined][])('getColor returns the colour for %j', (args, expected) =>
  expect(getColor(...args)).toBe(expected),
);

test('getColor rejects an invalid hue, even for a colour code that ignores the hue', () =>
  expect(() => getColor('#949494', 450)).toThrow('[@vells/theme error]: 450 is not a valid option for a hue.'));

test.each([
  ['heading', 'normal', 'normal', 'Interstate-Bold'],
  ['heading', 'light', 'italic', 'Interstate-Light'],
  ['form', 'bolder', 'italic', 'Arial-BoldItalicMT'],
  ['form', '500', undefined, 'Arial'],
  ['text', 700, undefined, 'Arial'],
  ['label', '700', undefined, 'Arial-BoldMT'],
  ['none', 'bold', undefined, undefined],
])('finds the font for the role %s, the weight %s and the style %s', (role, weight, style, face) =>
  expect(vellsThemeFontResolver(role, weight, style)).toBe(face),
);

test('the first state that is set to `true` determines the colours', () => {
  const theme = getTheme('light');
  const { default: plain, brand } = theme.color.button.default;
  expect(useThemeState('button', theme, { disabled: true, pressed: true })).toBe(plain.disabled);
  expect(useThemeState('button', theme, { active: true, disabled: true })).toBe(plain.active);
  expect(useThemeState('button', theme, { disabled: 1 as never })).toBe(plain.active);
  expect(useThemeState('button', theme, { variant: 'brand' })).toBe(brand.active);
  expect(useThemeState('form', theme, { mode: 'invalid' })).toBe(theme.color.form.invalid.active);
  expect(() => useThemeState('button', undefined, {})).toThrow("There's no theme!");
});

test('a pressed button is darker, and a loading button gets a loading indicator', () => {
  const { underlayColor, androidRipple, activityIndicator } = usePressableStyles(getTheme('light'), {
    bg: 'rgb(200, 100, 100)',
    fg: '#fff',
    ripple: true,
  });
  expect(underlayColor).toEqual({ backgroundColor: 'hsl(0, 47.6%, 47.1%)' });
  expect(androidRipple).toEqual({ color: 'rgba(255, 255, 255, 0.2)', borderless: false });
  expect(activityIndicator).toBeUndefined();
  const loading = usePressableStyles(getTheme('light'), { fg: '#fff', loading: true, loaderSize: '2xl' });
  expect(loading).toEqual({ activityIndicator: { size: 20, color: '#fff' } });
});

test('`muted` and `accent` take precedence over the `color` of a text', () => {
  const theme = getTheme('light');
  const { active, disabled } = theme.color.card;
  expect(resolveColorFromProps({ muted: true, color: 'brand' }, theme)).toBe(active.muted.fg);
  expect(resolveColorFromProps({ accent: true, disabled: true }, theme)).toBe(disabled.accent.fg);
  expect(resolveColorFromProps({ color: 'brand' }, theme)).toBe('rgb(194, 23, 52)');
});

const CardBackground = ({ name }: { name: string }) => (
  <Text testID={name}>{useTheme().theme.color.card.active.bg}</Text>
);
const ChildTheme = () => (
  <Text testID="child">{JSON.stringify({ ...useChildTheme({ variant: 'inherit' }), theme: 0 })}</Text>
);

test('a part of the tree can have another mode and variant', async () => {
  await render(
    <ThemeProvider mode="dark" variant="brand">
      <CardBackground name="outer" />
      <ChildTheme />
      <ThemeColorProvider>
        <CardBackground name="inner" />
      </ThemeColorProvider>
      <ThemeProvider mode={'dusk' as never} variant="brand">
        <CardBackground name="unknown" />
      </ThemeProvider>
    </ThemeProvider>,
  );
  expect(screen.getByTestId('outer')).toHaveTextContent('#221215');
  expect(screen.getByTestId('inner')).toHaveTextContent('#101112');
  expect(screen.getByTestId('unknown')).toHaveTextContent('#F9E8EB');
  expect(screen.getByTestId('child')).toHaveTextContent('{"mode":"dark","variant":"brand","theme":0}');
});
