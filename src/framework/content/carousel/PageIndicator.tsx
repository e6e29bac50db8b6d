import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';

type Props = {
  currentIndex: number;
  itemsCount: number;
  style?: StyleProp<ViewStyle>;
  dotStyle?: StyleProp<ViewStyle>;
  dotActiveStyle?: StyleProp<ViewStyle>;
};

/** A dot for each page. */
export const PageIndicator = ({ currentIndex, itemsCount, style, dotStyle, dotActiveStyle }: Props) => (
  <View aria-hidden style={[styles.row, style]}>
    {Array.from({ length: Math.max(0, itemsCount) }, (_, at) => (
      <View
        // biome-ignore lint/suspicious/noArrayIndexKey: the dots have no other id
        key={at}
        style={[styles.dot, dotStyle, at === currentIndex && [styles.active, dotActiveStyle]]}
      />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { width: '100%', flexDirection: 'row', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 5, marginHorizontal: 10, backgroundColor: '#ccc' },
  active: { backgroundColor: '#777' },
});
