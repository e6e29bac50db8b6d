import { SvgRes } from '@/design/resources';
import { palette } from '@/design/theme';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { automation } from '@/ui/automation';

type Props = {
  currentIndex: number;
  items?: readonly unknown[];
  style?: StyleProp<ViewStyle>;
  dotStyle?: StyleProp<ViewStyle>;
  dotActiveStyle?: StyleProp<ViewStyle>;
  /** Adds outlines, for dots on top of pictures. */
  showStroke?: boolean;
};

const isVideo = (item: unknown) => (item as { format?: string } | undefined)?.format === 'Video';

/** Shows a dot for each picture and a play icon for each video. */
export function VellsPageIndicator({ currentIndex, items = [], showStroke = false, ...looks }: Props) {
  return (
    <View
      aria-hidden
      testID={automation.id.ProductDisplay.PageIndicator}
      style={[styles.indicatorContainer, looks.style, showStroke && styles.indicatorContainerV2]}
    >
      {items.map((item, at) => {
        const isCurrent = at === currentIndex;
        if (isVideo(item)) {
          const Sign = isCurrent ? SvgRes.VellsPlayIconDarkGrey : SvgRes.VellsPlayIconLightGrey;
          return (
            <View
              // biome-ignore lint/suspicious/noArrayIndexKey: dots have no other identity than their position
              key={at}
              testID={`product-video-pagination-dot-${at}`}
              style={isCurrent ? styles.svgIndicatorSelected : styles.svgIndicator}
            >
              <Sign aria-hidden height="100%" stroke={palette.rulerGrey} strokeWidth={showStroke ? 0.5 : 0} />
            </View>
          );
        }
        return (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: dots have no other identity than their position
            key={at}
            testID={`product-image-pagination-dot-${at}`}
            style={[
              styles.indicator,
              looks.dotStyle,
              isCurrent && [styles.indicatorSelected, looks.dotActiveStyle],
              showStroke && styles.strokeStyle,
            ]}
          />
        );
      })}
    </View>
  );
}

export const pageIndicatorStyles = StyleSheet.create({
  indicatorContainer: { width: '100%', flexDirection: 'row', justifyContent: 'center' },
  indicatorContainerV2: { height: 0, paddingVertical: 0 },
  indicator: { width: 7, height: 7, borderRadius: 6, marginHorizontal: 6, marginTop: 2, backgroundColor: '#B3B3B3' },
  indicatorSelected: {
    width: 9,
    height: 9,
    borderRadius: 6,
    marginHorizontal: 3,
    marginTop: 1,
    backgroundColor: '#403E3F',
  },
  strokeStyle: { borderWidth: 0.5, borderColor: palette.rulerGrey },
  svgIndicatorSelected: { height: 8, marginHorizontal: 3, marginTop: 1 },
  svgIndicator: { height: 6, marginHorizontal: 5, marginTop: 2 },
});

const styles = pageIndicatorStyles;
