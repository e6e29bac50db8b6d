import omit from 'lodash/omit';
import pick from 'lodash/pick';
import type { ImageResizeMode, ImageSourcePropType, TextStyle, ViewStyle } from '@/platform/ui';
import { type FontSize, vellsThemeFontResolver } from '../theme/fonts';
import { getColor } from '../theme/getColor';
import type { ResolvedTheme } from '../theme/ThemeProvider';
import {
  type BackgroundProps,
  type BorderProps,
  borderColorPropsMap,
  borderStylePropsMap,
  borderWidthPropsMap,
  type DimensionProps,
  dimensionPropsMap,
  directionAliasPropsMap,
  directionPropsMap,
  type FlexProps,
  type FontProps,
  flexPropsMap,
  type InsetProps,
  type PositionProps,
  type PropsMap,
  positionPropsMap,
  pressableProps,
  pressableThemeProps,
  type RoundedProps,
  roundedPropsMap,
  type ShadowProps,
  type SpacingProps,
  type StyleProps,
  spacingPropsMap,
  stylePropKeys,
  type TextStyleProps,
  themeFontProps,
} from './props';
import { getThemeProperty } from './tokens';

const convertNumericText = (value: unknown) =>
  typeof value === 'string' && value.trim() !== '' && !Number.isNaN(Number(value)) ? Number(value) : value;

/**
 * Converts props to a style. `map` contains the style key for each prop. `section` is a part of the theme, with a
 * number for each name, such as "md".
 */
function generateStyle(props: object, map: PropsMap, section?: object): ViewStyle {
  const entries = Object.entries(props).flatMap(([name, value]) =>
    [map[name] ?? []]
      .flat()
      .map((key) => [key, convertNumericText(section ? getThemeProperty(section, value) : value)]),
  );
  return Object.fromEntries(entries);
}

export const generateSpacingStyles = (props: SpacingProps, spacing: object) =>
  generateStyle(props, spacingPropsMap, spacing);
export const generateRoundedStyles = (props: RoundedProps, radii: object) =>
  generateStyle(props, roundedPropsMap, radii);
export const generateFlexStyles = (props: FlexProps) => generateStyle(props, flexPropsMap);
export const generateDimensionalStyles = (props: DimensionProps) => generateStyle(props, dimensionPropsMap);
export const generatePositionStyle = (props: PositionProps) => generateStyle(props, positionPropsMap);
export const generateBorderStyles = (props: BorderProps) =>
  generateStyle(props, { ...borderWidthPropsMap, ...borderStylePropsMap, ...borderColorPropsMap });
export const generateInsetStyles = ({ inset }: InsetProps) =>
  generateStyle(inset ?? {}, { ...directionPropsMap, ...directionAliasPropsMap });

export function generateShadowStyle(
  { shadow, shadowColor }: ShadowProps,
  theme: Pick<ResolvedTheme, 'shadow' | 'shadowColor'>,
): ViewStyle {
  if (!shadow) return {};
  return { ...theme.shadow[shadow], shadowColor: getColor(shadowColor ?? theme.shadowColor) };
}

type Background = { backgroundColor?: string; source?: ImageSourcePropType; resizeMode?: ImageResizeMode };

export const generateBackgroundStyles = ({ bg, bgImg, bgMode }: BackgroundProps): Background => ({
  ...(bgImg && { source: typeof bgImg === 'string' ? { uri: bgImg } : bgImg }),
  ...(bg && { backgroundColor: getColor(bg) }),
  ...(bgMode && { resizeMode: bgMode }),
});

const namedWeights: Record<string, TextStyle['fontWeight']> = { light: '300', bolder: '900' };

export function generateFontStyles(
  props: FontProps,
  theme: Pick<ResolvedTheme, 'fonts'> & Partial<Pick<ResolvedTheme, 'fontResolver'>>,
): TextStyle {
  const { fontFamily, fontSize, fontStyle = 'normal', fontWeight = 'normal' } = props;
  const { letterSpacing = 0, lineHeight = 24 } = props;
  const role = themeFontProps.includes(fontFamily ?? '') ? (fontFamily as keyof ResolvedTheme['fonts']) : undefined;
  const sizes: Record<string, FontSize> = role ? theme.fonts[role].sizes : {};
  const size = typeof fontSize === 'string' ? (sizes[fontSize] ?? sizes.h1 ?? sizes.md) : undefined;
  const resolve = theme.fontResolver ?? vellsThemeFontResolver;
  return {
    fontFamily: role ? resolve(role, fontWeight, fontStyle) : fontFamily,
    fontSize: size?.fontSize ?? (typeof fontSize === 'number' ? fontSize : undefined),
    fontStyle,
    fontWeight: namedWeights[fontWeight] ?? (fontWeight as TextStyle['fontWeight']),
    letterSpacing: size?.letterSpacing ?? letterSpacing,
    lineHeight: size?.lineHeight ?? lineHeight,
  };
}

export function generateTextStyles(props: TextStyleProps, theme: Pick<ResolvedTheme, 'borderRadius'>): TextStyle {
  const { textDecorationColor, textShadowColor, textShadowOffset: offset, textShadowRadius } = props;
  return {
    ...pick(props, ['textAlign', 'textAlignVertical', 'textDecorationLine', 'textDecorationStyle']),
    ...(textDecorationColor && { textDecorationColor: getColor(textDecorationColor) }),
    ...(textShadowColor && {
      textShadowColor: getColor(textShadowColor),
      textShadowOffset: typeof offset === 'number' ? { width: offset, height: offset } : offset,
      textShadowRadius: getThemeProperty(theme.borderRadius, textShadowRadius) as number | undefined,
    }),
    ...pick(props, ['textTransform']),
  };
}

/** Removes the style props and the given names, so that the rest can be passed to the platform's component. */
export const omitStyleProps = <Props extends object, Name extends string = never>(
  props: Props,
  ...names: (Name | readonly Name[])[]
) => omit(props, [...stylePropKeys, ...names.flat()]) as Omit<Props, keyof StyleProps | Name>;

export const getPressableProps = (props: object) => pick(props, [...pressableProps, ...pressableThemeProps]);
