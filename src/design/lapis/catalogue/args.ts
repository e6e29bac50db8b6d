import mapValues from 'lodash/mapValues';
import type { DimensionValue, ImageResizeMode } from '@/platform/ui';
import type { IconName } from '../icons/glyphs';
import { dimensionPropsMap, marginPropsMap, paddingPropsMap, textAlignProps } from '../styles/props';
import { getThemePropertyKeys } from '../styles/tokens';
import { themeButtonModes, themeColorModes, themeColorVariants } from '../theme/lists';
import { themeColorSpots } from '../theme/palette';
import { type Theme, vellsTheme } from '../theme/vellsTheme';
import { loremIpsum } from '../utilities/loremIpsum';
import { type ArgOverrides, createArgsFactory, createArgsFactoryWithFixedName } from './argTypes';

const getNamesInThemeSection = <Section extends keyof Theme>(section: Section) =>
  getThemePropertyKeys(section, vellsTheme) as (keyof Theme[Section])[];

export const headingSizeOptions = getThemePropertyKeys('fonts.heading.sizes', vellsTheme);
export const fontSizeOptions = getThemePropertyKeys('fonts.text.sizes', vellsTheme);
export const iconOptions: IconName[] = ['crest', 'profile', 'shoppingBag'];
export const iconSizeOptions = getNamesInThemeSection('iconSize');
export const shadowOptions = getNamesInThemeSection('shadow');
export const spacingOptions = getNamesInThemeSection('spacing');
export const paddingOptions = spacingOptions.filter((name) => !name.startsWith('-'));

const selectControl = { type: 'select' } as const;
const radioControl = { type: 'inline-radio' } as const;
const textControl = { type: 'text' } as const;
const enumTable = { type: { summary: 'enum' } };

const createBooleanArgsFactory = <Name extends string>(name: Name, description: string) =>
  createArgsFactory<boolean, Name>(name, { defaultValue: false, description, control: { type: 'boolean' } });

const borderWidth = createArgsFactoryWithFixedName<string | number, 'borderWidth'>('borderWidth', {
  defaultValue: '0',
  description: 'Border width.',
  table: { type: { summary: 'number of pixels' }, defaultValue: { summary: 'none' } },
  control: { type: 'range', min: 0, max: 10 },
});
export const borderWidthArgs = ({ defaultValue, ...overrides }: ArgOverrides<string | number> = {}) =>
  borderWidth({ ...overrides, defaultValue: defaultValue === undefined ? undefined : Number(defaultValue) });

export const roundedArgs = createArgsFactoryWithFixedName('rounded', {
  defaultValue: 'none',
  description: '`borderRadius`',
  options: getNamesInThemeSection('borderRadius'),
  table: enumTable,
  control: selectControl,
});
export const buttonModeArgs = createArgsFactoryWithFixedName('mode', {
  defaultValue: 'default',
  description: 'Button style mode',
  options: themeButtonModes,
  control: radioControl,
});
export const themeModeArgs = createArgsFactoryWithFixedName('mode', {
  defaultValue: 'light',
  description: "Theme's color scheme mode",
  options: themeColorModes,
  table: { type: { summary: 'dark | light' } },
  control: radioControl,
});

export const spotColorArgs = createArgsFactory('color', {
  defaultValue: 'gray',
  description: '',
  options: themeColorSpots,
  control: selectControl,
});
export const variantArgs = createArgsFactory('variant', {
  defaultValue: 'default',
  description: 'Color scheme variation',
  options: themeColorVariants,
  control: selectControl,
});
export const accentArgs = createBooleanArgsFactory('accent', 'Give the text an accented tint (a brand color).');
export const mutedArgs = createBooleanArgsFactory('muted', 'Give the text a muted tint.');

/** Functions that describe the size props, by the name of the prop. */
export const dimensionArgTypes = mapValues(dimensionPropsMap, (description, name) =>
  createArgsFactoryWithFixedName<DimensionValue, string>(name, {
    description,
    table: { type: { summary: 'string | number' } },
    control: { type: 'object' },
  }),
);

export const textAlignArgs = createArgsFactory('textAlign', {
  name: 'textAlign',
  defaultValue: 'auto',
  description: '',
  options: textAlignProps,
  control: selectControl,
});

const fontSizeDescription =
  'Sets the `font-size`, `line-height`/leading, and `letter-spacing` (optional) based on assigned key from theme configuration.';
export const headingSizeArgs = createArgsFactory('fontSize', {
  name: 'fontSize',
  defaultValue: 'h1',
  description: fontSizeDescription,
  options: headingSizeOptions,
  control: selectControl,
});
export const fontSizeArgs = createArgsFactory('fontSize', {
  name: 'fontSize',
  defaultValue: 'md',
  description: `Font settings. ${fontSizeDescription}`,
  options: fontSizeOptions,
  control: selectControl,
});
export const fontWeightArgs = createArgsFactory<'normal' | 'bold', 'fontWeight'>('fontWeight', {
  name: 'fontWeight',
  defaultValue: 'normal',
  description: 'Font weights',
  options: ['normal', 'bold'],
  control: selectControl,
});

export const labelArgs = createArgsFactory<string, 'label'>('label', {
  defaultValue: 'Press Me!',
  description: 'Set the inner text.',
  table: { type: { summary: 'string' } },
  control: textControl,
});
export const textArgs = createArgsFactory<string, 'text'>('text', (key) => ({
  defaultValue: loremIpsum(1),
  description: `Set some display text for the ${key} prop.`,
  table: { type: { summary: 'string' } },
  control: textControl,
}));

export const iconArgs = createArgsFactory('icon', {
  defaultValue: 'crest',
  description: 'A list of currently available SVG icons',
  options: iconOptions,
  table: enumTable,
  control: selectControl,
});
export const iconSizeArgs = createArgsFactory('iconSize', {
  name: 'Icon size',
  defaultValue: 'default',
  description: 'Available icon size presets set in the theme.',
  options: iconSizeOptions,
  control: selectControl,
});

export const mediaUrlArgs = createArgsFactory<string | null, 'bgImg'>('bgImg', {
  defaultValue: null,
  description: 'URL to media file',
  table: { type: { summary: 'string | ImageSourcePropType | ImageRequireSource | ImageURISource' } },
  control: textControl,
});
export const imageResizeModeArgs = createArgsFactoryWithFixedName<ImageResizeMode, 'resizeMode'>('resizeMode', {
  defaultValue: 'cover',
  description: "A background image's resize mode",
  options: ['cover', 'contain', 'stretch', 'repeat', 'center'],
  control: selectControl,
});
export const videoResizeModeArgs = createArgsFactoryWithFixedName<
  'stretch' | 'contain' | 'cover' | 'none',
  'resizeMode'
>('resizeMode', {
  defaultValue: 'cover',
  description: "A video poster image's resize mode",
  options: ['stretch', 'contain', 'cover', 'none'],
  control: selectControl,
});
export const shadowArgs = createArgsFactory('shadow', {
  name: 'shadow',
  defaultValue: 'none',
  description: '`boxShadow` - Available shadow settings from the theme.',
  options: shadowOptions,
  control: selectControl,
});

type Spacing = keyof Theme['spacing'];
type SpacingDescription = { options: Spacing[]; map: Readonly<Record<string, string>>; style: string; detail: string };

const createSpacingArgsFactory =
  <Name extends string>(name: Name, { options, map, style, detail }: SpacingDescription) =>
  <Key extends string = Name>({ defaultValue = 'none', ...overrides }: ArgOverrides<Spacing> = {}, key?: Key) =>
    createArgsFactory<Spacing, Name>(name, (propName) => ({
      name: undefined,
      defaultValue,
      description: map[propName] ?? style,
      options,
      table: { type: { summary: 'number of pixels', detail }, defaultValue: `"${defaultValue}"` },
      control: selectControl,
    }))(overrides, key);

export const marginArgs = createSpacingArgsFactory('m', {
  options: spacingOptions,
  map: marginPropsMap,
  style: 'margin',
  detail: 'A unitless number of pixels set in under `spacing` in the theme',
});
export const paddingArgs = createSpacingArgsFactory('p', {
  options: paddingOptions,
  map: paddingPropsMap,
  style: 'padding',
  detail: 'A unitless number of pixels set in the theme config (<code>theme.spacing</code>)',
});

export const disabledArgs = createBooleanArgsFactory('disabled', 'Set the component state to disabled.');
export const loadingArgs = createBooleanArgsFactory(
  'loading',
  'Display a loading spinner until content becomes actionable.',
);
export const selectedArgs = createBooleanArgsFactory('selected', 'Set the component state to selected.');
