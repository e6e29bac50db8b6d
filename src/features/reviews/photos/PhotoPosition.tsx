import { fontFamily, typography } from '@/design/theme';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';

/** The position of a photo as "2 / 3", rotated by 90 degrees. */
export const PhotoPosition = ({
  index,
  count,
  style,
}: {
  index: number;
  count: number;
  style?: StyleProp<ViewStyle>;
}) => (
  <View style={[styles.place, style]}>
    <Text style={typography.meta}>
      <Text style={styles.current}>{index + 1}</Text> / {count}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    zIndex: 1,
    top: 24,
    left: 10,
    pointerEvents: 'none',
    paddingHorizontal: 6,
    paddingVertical: 2,
    // Keeps the text readable on dark photos.
    backgroundColor: 'rgba(255, 255, 255, 0.7)',
    transform: [{ rotate: '90deg' }],
  },
  current: { fontFamily: fontFamily.arialBold },
});
