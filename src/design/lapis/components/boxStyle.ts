import pick from 'lodash/pick';
import { type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import { resolveDimensions } from '../styles/dimensions';
import {
  generateDimensionalStyles,
  generateFlexStyles,
  generateInsetStyles,
  generatePositionStyle,
  generateSpacingStyles,
} from '../styles/generators';
import type { BoxStyleProps } from '../styles/props';
import type { ResolvedTheme } from '../theme/ThemeProvider';

export type BoxStyle = BoxStyleProps & { style?: StyleProp<ViewStyle> };

/**
 * With `fill`, the component covers its parent from the top left corner. It is as large as the window, unless its props
 * give another size. Its own style cannot change this.
 */
export function fillStyle(props: BoxStyle): ViewStyle {
  if (!props.fill) return {};
  return {
    ...StyleSheet.absoluteFill,
    ...resolveDimensions({ ...props, ...generateDimensionalStyles(props), inset: undefined }),
    ...generateInsetStyles(props),
  };
}

export const boxStyle = (theme: ResolvedTheme, props: BoxStyle): ViewStyle => ({
  ...pick(props, ['opacity', 'overflow', 'zIndex']),
  ...generateFlexStyles(props),
  ...(props.row && { flexDirection: 'row' }),
  ...generateDimensionalStyles(props),
  ...generatePositionStyle(props),
  ...generateSpacingStyles(props, theme.spacing),
  ...StyleSheet.flatten(props.style),
  ...fillStyle(props),
});
