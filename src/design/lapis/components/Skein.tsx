import { StyleSheet, View, type ViewProps } from '@/platform/ui';
import { generateRoundedStyles, omitStyleProps } from '../styles/generators';
import type { RoundedProps } from '../styles/props';
import { getColor } from '../theme/getColor';
import { useTheme } from '../theme/ThemeProvider';

type Props = ViewProps & RoundedProps & { overlayColor?: string; overlayOpacity?: number };

/** Darkens a picture, so that the text on it is legible. Touches pass through. */
export function Skein({ overlayColor = 'black', overlayOpacity = 0.25, ...props }: Props) {
  const { theme } = useTheme();
  return (
    <View
      pointerEvents="none"
      {...omitStyleProps(props)}
      style={[
        { backgroundColor: getColor(overlayColor, 500, overlayOpacity) },
        StyleSheet.absoluteFill,
        generateRoundedStyles(props, theme.borderRadius),
        props.style,
      ]}
    />
  );
}
