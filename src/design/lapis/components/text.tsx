import pick from 'lodash/pick';
import { Text as PlatformText, type TextProps as PlatformTextProps, StyleSheet, type TextStyle } from '@/platform/ui';
import {
  generateDimensionalStyles,
  generateFontStyles,
  generateSpacingStyles,
  generateTextStyles,
  omitStyleProps,
} from '../styles/generators';
import type { DimensionProps, FontProps, SpacingProps, StyleProps, TextStyleProps } from '../styles/props';
import { resolveColorFromProps } from '../theme/state';
import { type ResolvedTheme, useTheme } from '../theme/ThemeProvider';

export type TextProps = SpacingProps &
  DimensionProps &
  FontProps &
  TextStyleProps &
  Pick<StyleProps, 'color' | 'flex' | 'overflow'> &
  Omit<PlatformTextProps, 'disabled'> & {
    accent?: boolean;
    disabled?: boolean;
    lineClamp?: number;
    muted?: boolean;
    truncate?: boolean;
  };

const defaults = {
  textAlign: 'auto',
  textTransform: 'none',
  overflow: 'hidden',
  textAlignVertical: 'center',
} as const;

const textStyle = (theme: ResolvedTheme, props: TextProps): TextStyle => ({
  ...pick(props, ['flex', 'overflow']),
  color: resolveColorFromProps(props, theme),
  ...(generateDimensionalStyles(props) as TextStyle),
  ...generateFontStyles(props, theme),
  ...(generateSpacingStyles(props, theme.spacing) as TextStyle),
  ...generateTextStyles(props, theme),
  ...StyleSheet.flatten(props.style),
});

function ThemedText(props: TextProps) {
  const { theme } = useTheme();
  const all = { ...defaults, ...props };
  return (
    <PlatformText {...omitStyleProps(all, 'accent', 'lineClamp', 'muted', 'truncate')} style={textStyle(theme, all)} />
  );
}

/**
 * In `Text` and `Heading`, `truncate` also limits the text to one line. In a label, it only puts the dots at the end of
 * a text that is cut off.
 */
export const Label = (props: TextProps) => (
  <ThemedText
    fontFamily="form"
    {...props}
    ellipsizeMode={props.ellipsizeMode ?? (props.truncate ? 'tail' : undefined)}
  />
);

/** Limits a text to `lineClamp` lines. With `truncate` alone, the limit is one line. */
function ClampedText(props: TextProps) {
  const { truncate, lineClamp, ellipsizeMode = 'tail', numberOfLines = lineClamp ?? 1 } = props;
  return <ThemedText {...props} {...((truncate || lineClamp) && { ellipsizeMode, numberOfLines })} />;
}

export const Text = (props: TextProps) => <ClampedText fontFamily="text" {...props} />;

export const Heading = (props: TextProps) => <ClampedText fontFamily="heading" fontSize="h1" {...props} />;
