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

type Settings = DimensionProps & FlexProps & FontProps & SpacingProps & TextStyleProps & { color?: string };

export type HtmlStyleProps = {
  color?: string;
  /** Styles by the name of the HTML element. They replace the styles of the theme. */
  styles?: Record<string, TextStyle>;
};

const list: Settings = { fontSize: 'md', mb: 'md' };
const heading = (fontSize: string): Settings => ({ fontSize, fontFamily: 'heading' });
const struck: Settings = { textDecorationLine: 'line-through', textDecorationStyle: 'solid' };
const italic: Settings = { fontStyle: 'italic' };
const bold: Settings = { fontWeight: 'bold' };
const brand = getColor('brand');

const elements: Record<string, Settings> = {
  p: { mb: 'md' },
  div: {},
  ol: list,
  ul: list,
  // This style has no `flex`. With it, phones would give an item outside a list no height if the card has a fixed
  // height.
  li: { fontSize: 'md', w: '100%' },
  h1: heading('h1'),
  h2: heading('h2'),
  h3: heading('h3'),
  h4: heading('h4'),
  h5: heading('h5'),
  h6: heading('h6'),
  a: { color: brand, textDecorationLine: 'underline', textDecorationColor: brand },
  del: struck,
  em: italic,
  i: italic,
  s: struck,
  small: { fontSize: 'sm' },
  b: bold,
  strong: bold,
  u: { textDecorationLine: 'underline', textDecorationStyle: 'solid' },
};

/** Returns the style of a text in the theme's font. `color` is used unless the settings have a colour. */
export function htmlTextStyle(theme: ResolvedTheme, settings: Settings, color?: string): TextStyle {
  const all: Settings = { m: 0, fontFamily: 'text', ...(color && { color }), ...settings };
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
  ...mapValues(elements, (settings) => htmlTextStyle(theme, settings, color)),
  ...styles,
});
