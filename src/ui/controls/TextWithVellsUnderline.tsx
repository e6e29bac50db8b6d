import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { Image, type ImageSourcePropType, type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { Touchable } from './Touchable';

export const TextWithVellsUnderlineSize = { h1: 0, h2: 1, small: 2, link: 2 } as const;
export type TextWithVellsUnderlineSize = (typeof TextWithVellsUnderlineSize)[keyof typeof TextWithVellsUnderlineSize];

const centredStyle = { textAlign: 'center', minWidth: 200 } as const;

export const TextWithVellsUnderlineStyles = StyleSheet.create({
  h1: { ...typography.header1, ...centredStyle },
  h2: { ...typography.header2, ...centredStyle, lineHeight: 24 },
  small: typography.meta,
  white: { color: palette.white },
  touchArea: { alignItems: 'center', justifyContent: 'center', minHeight: 44, maxWidth: '100%' },
  column: { marginBottom: 5 },
  row: { flexDirection: 'row' },
  logo: { width: 25, height: 25, marginTop: 7, marginRight: -15, resizeMode: 'contain' },
  largeUnderline: { position: 'absolute', width: '100%', bottom: -16 },
  smallUnderline: { position: 'absolute', width: '100%', bottom: -5 },
});

const styles = TextWithVellsUnderlineStyles;
const textStyles = [styles.h1, styles.h2, styles.small];

type Props = {
  label: string;
  size?: TextWithVellsUnderlineSize;
  onDebouncedPress?: () => unknown;
  logo?: ImageSourcePropType;
  white?: boolean;
  style?: StyleProp<ViewStyle>;
  automationId?: string;
};

export function TextWithVellsUnderline({ label, size = 2, onDebouncedPress, logo, white, style, automationId }: Props) {
  const text = <Text style={[textStyles[size], white && styles.white]}>{label}</Text>;
  return (
    <Touchable
      role="link"
      aria-label={label}
      testID={automationId}
      disabled={!onDebouncedPress}
      style={[styles.touchArea, style]}
      onPress={onDebouncedPress}
    >
      <View style={styles.column}>
        {logo === undefined ? (
          text
        ) : (
          <View style={styles.row}>
            <Image source={logo} style={styles.logo} />
            {text}
          </View>
        )}
        {size === TextWithVellsUnderlineSize.small ? (
          <SvgRes.VellsUnderline aria-hidden style={styles.smallUnderline} preserveAspectRatio="xMinYMin slice" />
        ) : (
          <SvgRes.LargeVellsUnderline aria-hidden style={styles.largeUnderline} />
        )}
      </View>
    </Touchable>
  );
}
