import dayjs from 'dayjs';
import { type ComponentRef, useRef, useState } from 'react';
import { navShowModal } from '@/core/navigation';
import type { Review } from '@/data/reviewRecords';
import { fontFamily, palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { FlatList, Image, ScrollView, StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { RatingView } from '@/ui/reviews';
import { headerHeight, ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { FitLine, ReviewerInfo } from '../parts/ReviewFacts';
import { BottomSheet } from './BottomSheet';
import { PhotoPosition } from './PhotoPosition';

type Props = StyledScreenProps & { review: Review; initialImageIndex?: number };

const testIds = automation.id.DetailedProductReview;
const closedSheetHeight = 200;
const viewability = { itemVisiblePercentThreshold: 51 };

/** The photos of one review, with the review below them. */
function Screen({ review, initialImageIndex = 0 }: Props) {
  const tr = useTr();
  const { width, height } = useWindowDimensions();
  const pager = useRef<ComponentRef<typeof FlatList>>(null);
  const [current, setCurrent] = useState(initialImageIndex);
  const { photos = [], user, created, title, text, rating, context } = review;

  const zoom = (index: number) => {
    const passProps = { url: photos[index]?.normal.uri, currentImage: index, totalImageCount: photos.length };
    navShowModal({ name: 'ZoomableReviewImageScreen', passProps }).catch(() => {});
  };
  const days = Math.max(0, dayjs().diff(dayjs(created), 'day') || 0);
  return (
    <ScreenWrapper>
      <FlatList
        ref={pager}
        data={photos}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        initialScrollIndex={initialImageIndex}
        keyExtractor={({ id, normal }) => id || normal.uri}
        getItemLayout={(_, index) => ({ length: width, offset: index * width, index })}
        viewabilityConfig={viewability}
        onViewableItemsChanged={({ viewableItems: [first] }) => setCurrent((previous) => first?.index ?? previous)}
        renderItem={({ item, index }) => (
          <View>
            <PhotoPosition index={index} count={photos.length} />
            <Touchable
              role="button"
              aria-label={`${tr.string(trKeys.Reviews.ZOOM_IMAGE)}, ${index + 1}`}
              onPress={() => zoom(index)}
            >
              <Image
                source={item.normal}
                resizeMode="cover"
                style={[styles.photo, { width, height: height - headerHeight() - closedSheetHeight }]}
              />
            </Touchable>
          </View>
        )}
      />
      <BottomSheet initialSheetHeight={closedSheetHeight}>
        <RatingView rating={rating} style={styles.stars} automationId={testIds.ImageReview} />
        <Text style={typography.info} testID={testIds.ImageCustomerDetails}>
          {user.name} | {tr.string(trKeys.Reviews.DAYS_AGO, { days })}
        </Text>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.thumbnails} testID={testIds.Image}>
          {photos.map(({ id, normal }, index) => (
            <Touchable
              key={id || normal.uri}
              role="button"
              aria-label={`${index + 1} / ${photos.length}`}
              style={[styles.frame, index === current && styles.current]}
              onPress={() => pager.current?.scrollToIndex({ index, animated: true })}
            >
              <Image source={normal} resizeMode="cover" style={styles.thumbnail} />
            </Touchable>
          ))}
        </ScrollView>
        <Text style={styles.title} testID={testIds.ImageReviewTitle}>
          {title}
        </Text>
        <Text style={typography.meta} testID={testIds.ImageReviewText}>
          {text}
        </Text>
        <FitLine review={review} testID={testIds.FitRatingMaxText} />
        <ReviewerInfo reviewContext={context} />
      </BottomSheet>
    </ScreenWrapper>
  );
}

export const ProductReviewImageScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  accessibilityHeaderTitle: trKeys.Screens.ProductReviewImageScreen,
});

const styles = StyleSheet.create({
  photo: { backgroundColor: palette.skeletonGrey },
  stars: { minHeight: 24, marginLeft: -3 },
  thumbnails: { flexGrow: 0, marginVertical: 8 },
  frame: { width: 56, height: 56, alignItems: 'center', justifyContent: 'center' },
  current: { borderWidth: 1, borderColor: palette.black },
  thumbnail: { width: 48, height: 48, backgroundColor: palette.skeletonGrey },
  title: { ...typography.meta, fontFamily: fontFamily.arialBold },
});
