import mapValues from 'lodash/mapValues';
import type { TextStyle } from '@/platform/ui';
import {
  generateDimensionalStyles,
  generateFlexStyles,
  generateFontStyles,
  generateSpacingStyles,
  generateTextStyles,
} from '../styles/generators';
import type { DimensionProps, FlexProps, FontProps, SpacingProps, TextStyleProps } from '../styles/props';
import { getColor } from '../theme/getColor';
import { resolveColorFromProps } from '../theme/state';
import type { ResolvedTheme } from '../theme/ThemeProvider';

type HtmlStyleSettings = DimensionProps & FlexProps & FontProps & SpacingProps & TextStyleProps & { color?: string };

export type HtmlStyleProps = {
  color?: string;
  /** Styles by the name of the HTML element. They replace the styles of the theme. */
  styles?: Record<string, TextStyle>;
};

const listStyle: HtmlStyleSettings = { fontSize: 'md', mb: 'md' };
const getHeadingStyle = (fontSize: string): HtmlStyleSettings => ({ fontSize, fontFamily: 'heading' });
const strikethroughStyle: HtmlStyleSettings = { textDecorationLine: 'line-through', textDecorationStyle: 'solid' };
const italicStyle: HtmlStyleSettings = { fontStyle: 'italic' };
const boldStyle: HtmlStyleSettings = { fontWeight: 'bold' };
const brandColor = getColor('brand');

const elementStyles: Record<string, HtmlStyleSettings> = {
  p: { mb: 'md' },
  div: {},
  ol: listStyle,
  ul: listStyle,
  // This style must not set `flex`. Otherwise, on phones, an item outside a list would have no height in a card with a
  // fixed height.
  li: { fontSize: 'md', w: '100%' },
  h1: getHeadingStyle('h1'),
  h2: getHeadingStyle('h2'),
  h3: getHeadingStyle('h3'),
  h4: getHeadingStyle('h4'),
  h5: getHeadingStyle('h5'),
  h6: getHeadingStyle('h6'),
  a: { color: brandColor, textDecorationLine: 'underline', textDecorationColor: brandColor },
  del: strikethroughStyle,
  em: italicStyle,
  i: italicStyle,
  s: strikethroughStyle,
  small: { fontSize: 'sm' },
  b: boldStyle,
  strong: boldStyle,
  u: { textDecorationLine: 'underline', textDecorationStyle: 'solid' },
};

/** Returns the style of a text in the theme's font. `color` is used unless the settings have a colour. */
export function htmlTextStyle(theme: ResolvedTheme, settings: HtmlStyleSettings, color?: string): TextStyle {
  const all: HtmlStyleSettings = { m: 0, fontFamily: 'text', ...(color && { color }), ...settings };
  return {
    color: resolveColorFromProps(all, theme),
    ...(generateDimensionalStyles(settings) as TextStyle),
    ...(generateFlexStyles(settings) as TextStyle),
    ...generateFontStyles(all, theme),
    ...(generateSpacingStyles(all, theme.spacing) as TextStyle),
    ...generateTextStyles(all, theme),
  };
}

export const getStyle = (theme: ResolvedTheme, { color, styles }: HtmlStyleProps = {}): Record<string, TextStyle> => ({
  ...mapValues(elementStyles, (settings) => htmlTextStyle(theme, settings, color)),
  ...styles,
});
