import { Children, type ReactNode, useState } from 'react';
import { FlatList, type StyleProp, useWindowDimensions, View, type ViewStyle } from '@/platform/ui';
import { BLACK, WHITE } from '../theme/palette';

type Props = {
  children?: ReactNode;
  /**
   * Shows one slide at a time, as wide as the screen, and dots for the position. Otherwise the slides are narrow cards.
   */
  fullScreen?: boolean;
  separatorWidth?: number;
  separatorColor?: string;
  activeDotColor?: string;
  emptyDotColor?: string;
  dotStyle?: StyleProp<ViewStyle>;
  activeDotStyle?: StyleProp<ViewStyle>;
  dotsContainerStyle?: StyleProp<ViewStyle>;
};

const narrowCardStyle = { width: 231, marginRight: 16, paddingHorizontal: 16 };
const viewabilityConfig = { viewAreaCoveragePercentThreshold: 60, waitForInteraction: false };

export function Carousel({ children, fullScreen = false, separatorWidth = 0, separatorColor = WHITE, ...dots }: Props) {
  const [activeIndex, setActiveIndex] = useState(0);
  const window = useWindowDimensions();
  const slides = Children.toArray(children);
  const step = window.width + separatorWidth;
  const wrapper = fullScreen ? { width: step, backgroundColor: separatorColor } : narrowCardStyle;
  // Full-screen slides scroll by the width of the list. Narrow cards snap, so that the list always stops at the
  // beginning of a card.
  const paging = fullScreen
    ? {
        pagingEnabled: true,
        snapToAlignment: 'center' as const,
        getItemLayout: (_: unknown, index: number) => ({ length: window.width, offset: step * index, index }),
      }
    : { snapToInterval: narrowCardStyle.width + narrowCardStyle.marginRight };
  return (
    <>
      <FlatList
        testID="carousel-slides"
        horizontal
        data={slides}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item }) => (
          <View style={wrapper}>
            <View style={{ width: window.width, height: window.height }}>{item}</View>
          </View>
        )}
        {...paging}
        decelerationRate="fast"
        showsHorizontalScrollIndicator={false}
        style={{ width: step, height: '100%' }}
        viewabilityConfig={viewabilityConfig}
        onViewableItemsChanged={({ changed: [first] }) => {
          if (first && first.index == null) setActiveIndex(0);
          else if (first?.isViewable) setActiveIndex(first.index as number);
        }}
      />
      {fullScreen && <CarouselDots count={slides.length} activeIndex={activeIndex} {...dots} />}
    </>
  );
}

type DotsProps = Pick<
  Props,
  'activeDotColor' | 'emptyDotColor' | 'dotStyle' | 'activeDotStyle' | 'dotsContainerStyle'
> & { count: number; activeIndex: number };

function CarouselDots({
  count,
  activeIndex,
  activeDotColor = WHITE,
  emptyDotColor = BLACK,
  dotStyle = {
    borderRadius: 50,
    borderWidth: 2,
    borderColor: emptyDotColor,
    backgroundColor: emptyDotColor,
    width: 10,
    height: 10,
    marginRight: 7,
  },
  activeDotStyle = { backgroundColor: activeDotColor },
  dotsContainerStyle = {
    position: 'absolute',
    bottom: 25,
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
}: DotsProps) {
  return (
    <View style={dotsContainerStyle}>
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the dots have no other id
        <View key={index} testID="carousel-dot" style={[dotStyle, index === activeIndex && activeDotStyle]} />
      ))}
    </View>
  );
}
