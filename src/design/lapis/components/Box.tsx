import { View, type ViewProps } from '@/platform/ui';
import { omitStyleProps } from '../styles/generators';
import type { BoxStyleProps } from '../styles/props';
import { useTheme } from '../theme/ThemeProvider';
import { boxStyle } from './boxStyle';

export const defaultBoxStyles = {
  direction: 'column',
  wrap: 'nowrap',
  position: 'relative',
  pointerEvents: 'auto',
  row: false,
} as const;

export type BoxProps = BoxStyleProps & ViewProps;

export function Box(props: BoxProps) {
  const { theme } = useTheme();
  const all = { ...defaultBoxStyles, ...props };
  return <View {...omitStyleProps(all)} style={boxStyle(theme, all)} />;
}
