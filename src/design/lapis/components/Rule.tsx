import { View, type ViewProps } from '@/platform/ui';
import {
  generateDimensionalStyles,
  generateFlexStyles,
  generateRoundedStyles,
  generateSpacingStyles,
  omitStyleProps,
} from '../styles/generators';
import type { DimensionProps, FlexProps, RoundedProps, SpacingProps } from '../styles/props';
import { getColor } from '../theme/getColor';
import { resolveColorFromProps } from '../theme/state';
import { useTheme } from '../theme/ThemeProvider';

type Props = ViewProps &
  DimensionProps &
  FlexProps &
  RoundedProps &
  SpacingProps & { accent?: boolean; color?: string; muted?: boolean };

export function Rule(props: Props) {
  const { theme } = useTheme();
  const all = { muted: true, h: 1, color: getColor('gray'), ...props };
  return (
    <View
      {...omitStyleProps(all, 'accent', 'muted')}
      style={[
        { backgroundColor: resolveColorFromProps(all, theme) },
        generateDimensionalStyles(all),
        generateFlexStyles(all),
        generateRoundedStyles(all, theme.borderRadius),
        generateSpacingStyles(all, theme.spacing),
        all.style,
      ]}
    />
  );
}
