import mapValues from 'lodash/mapValues';
import pick from 'lodash/pick';
import pickBy from 'lodash/pickBy';
import { palette as framework } from '@/framework/palette';
import { color, themeButtonModes, themeColorVariants } from './lapis';
import { getRgbChannels } from './lapis/theme/colorMath';
import { palette } from './theme';

const getBrightness = (text: string) => {
  const [red, green, blue] = getRgbChannels(text).map((channel) => {
    const part = channel / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
};

function getContrast(one: string, other: string) {
  const [light, dark] = [getBrightness(one), getBrightness(other)].sort((a, b) => b - a) as [number, number];
  return (light + 0.05) / (dark + 0.05);
}

type ColorPairs = Record<string, [text: string, ground: string]>;

const getWeakContrasts = (pairs: ColorPairs) =>
  Object.entries(pairs)
    .map(([name, pair]) => ({ name, ratio: getContrast(...pair) }))
    .filter(({ ratio }) => ratio < 4.5)
    .map(({ name, ratio }) => `${name} ${ratio.toFixed(1)}`);

test('black on white has the highest contrast, a colour on itself none', () => {
  expect(getContrast('#000000', '#FFFFFF')).toBeCloseTo(21);
  expect(getContrast('#777', '#777')).toBe(1);
});

// Some colours of the design have too little contrast for text. The tests below list them, and fail if any other colour
// has too little contrast.

test('text colours have enough contrast on white, except the known ones', () => {
  const names =
    'accessibleGrey black blue blueLight darkBlue darkGreen darkMediumGrey darkRed darkerGreen denim giftCardRed green ' +
    'grey lightBlue primaryBlack recommendedBlue red textGrey';
  const inks = pick(palette, names.split(' ') as (keyof typeof palette)[]);
  expect(getWeakContrasts(mapValues(inks, (ink): [string, string] => [ink, palette.white]))).toEqual([
    'accessibleGrey 2.7',
    'darkerGreen 4.2',
    'green 2.0',
    'textGrey 3.3',
  ]);
});

test.each([
  [
    'light',
    [
      'default success 2.0',
      'default warning 1.6',
      'outline inverted 1.0',
      'outline success 2.0',
      'outline warning 1.6',
    ],
  ],
  ['dark', ['default brand 3.9', 'default primary 2.6', 'outline inverted 1.0', 'outline primary 3.0']],
] as const)(
  'text on buttons of the design system has enough contrast in %s mode, except the known cases',
  (mode, expected) => {
    const looks = themeButtonModes.flatMap((look) =>
      themeColorVariants.map((variant) => {
        const { fg, bg } = color[mode].default.button[look][variant].active;
        return [`${look} ${variant}`, [fg, bg]];
      }),
    );
    expect(getWeakContrasts(Object.fromEntries(looks))).toEqual(expected);
  },
);

test.each([
  [
    'light',
    {
      inverted: ['muted', 'accent', 'link', 'invalid'],
      brand: ['accent'],
      primary: ['accent'],
      warning: ['accent'],
      danger: ['accent'],
    },
  ],
  [
    'dark',
    {
      default: ['link'],
      inverted: ['muted', 'accent', 'link', 'invalid'],
      brand: ['accent', 'link'],
      primary: ['accent', 'link'],
      success: ['accent', 'link'],
      warning: ['accent', 'link'],
      danger: ['accent', 'link'],
    },
  ],
] as const)(
  'text on cards and forms of the design system has enough contrast in %s mode, except the known cases',
  (mode, expected) => {
    const weak = mapValues(color[mode], ({ card, form }) => {
      const { bg, fg, muted, accent, link } = card.active;
      const { active, invalid } = form;
      return getWeakContrasts({
        text: [fg, bg],
        muted: [muted.fg, bg],
        accent: [accent.fg, bg],
        link: [link.fg, bg],
        field: [active.fg, active.bg],
        invalid: [invalid.active.fg, invalid.active.bg],
      }).map((name) => name.replace(/ .*/, ''));
    });
    expect(pickBy(weak, (names) => names.length > 0)).toEqual(expected);
  },
);

test('text on buttons of the framework has enough contrast', () => {
  const { primary, secondary, accent, error, background, surface } = framework;
  const pairs = {
    primary: [framework.onPrimary, primary],
    secondary: [framework.onSecondary, secondary],
    accent: [framework.onAccent, accent],
    error: [framework.onError, error],
    background: [framework.onBackground, background],
    surface: [framework.onSurface, surface],
  } satisfies ColorPairs;
  expect(getWeakContrasts(pairs)).toEqual([]);
});
