import { type ComponentRef, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { reviewsV2Enabled } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import type { Review } from '@/data/reviewRecords';
import { palette } from '@/design/theme';
import { trKeys } from '@/i18n';
import { ActivityIndicator, FlatList, StyleSheet } from '@/platform/ui';
import { FailureNotice } from '@/ui/controls';
import {
  type ReviewedProduct,
  tappedWriteAReview,
  trackReviewPageFiltersApplied,
  trackReviewScreenView,
  trackReviewSortBy,
  viewedRatingsAndReviewsDetailsPage,
} from '@/ui/reviews';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { FilterSortMenu } from '../filter/FilterSortMenu';
import { noFilters, type ReviewFilters, serializeFilters } from '../model/filters';
import type { ReviewSort } from '../model/sorts';
import { ReviewItem, ReviewItemV2 } from '../parts/ReviewItem';
import { ReviewsHeader } from './ReviewsHeader';
import { useReviewPages } from './useReviewPages';
import { useVotes } from './useVotes';

type Props = StyledScreenProps &
  Omit<ReviewedProduct, 'rating'> & { productComponentId: string; initialAverageRating?: number };

/** The list row with the filter and sort controls, which stays visible while the reviews scroll. */
const filterMenuRow = 'menu';
type Row = Review | typeof filterMenuRow;

const filterMenuHeight = 57;
const renderingOptions = {
  initialNumToRender: 8,
  maxToRenderPerBatch: 5,
  windowSize: 7,
  onEndReachedThreshold: 0.75,
} as const;

/** The reviews of a product in the shopper's language. */
function Screen(props: Props) {
  const { pc9, contentLocale, reviewIndex, productComponentId } = props;
  const [isEnhanced] = useState(reviewsV2Enabled);
  const list = useRef<ComponentRef<typeof FlatList>>(null);
  /** The index of the review to scroll to after the reviews have loaded. */
  const goal = useRef(reviewIndex);
  const rowCount = useRef(0);
  const votes = useVotes();

  const scrollToReview = (at: number) =>
    // Waits until the new rows have been rendered.
    void setTimeout(() => {
      const index = isEnhanced ? at + 1 : at;
      const viewOffset = isEnhanced ? filterMenuHeight : 0;
      if (index < rowCount.current) list.current?.scrollToIndex({ index, animated: true, viewOffset });
    }, 0);
  const pages = useReviewPages({ pc9, contentLocale, isEnhanced });
  const { reviews } = pages;
  const data: Row[] = isEnhanced ? [filterMenuRow, ...reviews] : reviews;
  useLayoutEffect(() => {
    rowCount.current = data.length;
  });
  const scrollToGoal = useEffectEvent(() => {
    if (goal.current === undefined || reviews.length === 0) return;
    scrollToReview(goal.current);
    goal.current = undefined;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when other reviews have loaded
  useEffect(() => scrollToGoal(), [reviews]);

  const showFailure = useEffectEvent(() => {
    if (!pages.failure || reviews.length > 0) return;
    // Scrolls to the error message at the end. The list does not know its new height yet, so only its native view can
    // scroll there.
    setTimeout(() => list.current?.getNativeScrollRef()?.scrollToEnd(), 0);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls to each new error message
  useEffect(() => showFailure(), [pages.failure]);

  const trackVisit = useEffectEvent(() => {
    trackReviewScreenView(pc9);
    if (pc9) viewedRatingsAndReviewsDetailsPage(pc9);
  });
  useEffect(() => trackVisit(), []);

  const toTop = () => list.current?.scrollToOffset({ offset: 0, animated: true });
  const applySort = (sort: ReviewSort) => {
    trackReviewSortBy(sort.type, pc9);
    pages.choose({ sort });
    toTop();
  };
  const applyFilter = (filters: ReviewFilters) => {
    pages.choose({ filters });
    toTop();
  };
  const applySingleRatingFilter = (stars: number) => {
    const filters = { ...noFilters, FILTER_RATING: [stars] };
    trackReviewPageFiltersApplied(serializeFilters(filters), pc9);
    goal.current = 0;
    pages.choose({ filters });
  };
  const write = () => {
    const { productName = '', colorName = '', imageUrl = '' } = props;
    tappedWriteAReview(pc9);
    const entry = { skuCode: pc9, skuColor: colorName, styleName: productName, imageUrl };
    navShowModal({ name: 'WriteReviewScreen', passProps: { productComponentId, entry } }).catch(() => {});
  };

  const draw = (row: Row, index: number) => {
    if (row === filterMenuRow)
      return (
        <FilterSortMenu
          pc9={pc9}
          contentLocale={contentLocale}
          filtersActive={pages.filters}
          counts={pages.counts}
          applyFilter={applyFilter}
          selectedSortValue={pages.sort}
          applySort={applySort}
        />
      );
    if (!isEnhanced) return <ReviewItem review={row} index={index} />;
    return (
      <ReviewItemV2
        review={row}
        index={index}
        pc9={pc9}
        opinion={votes.getFeedback(row.id)}
        onVote={votes.vote}
        onReport={votes.report}
      />
    );
  };
  return (
    <ScreenWrapper>
      <FlatList<Row>
        {...renderingOptions}
        ref={list}
        data={data}
        keyExtractor={(row) => (row === filterMenuRow ? filterMenuRow : row.id)}
        renderItem={({ item, index }) => draw(item, index)}
        stickyHeaderIndices={isEnhanced ? [1] : undefined}
        ListHeaderComponent={
          <ReviewsHeader
            {...props}
            summary={pages.summary}
            isEnhanced={isEnhanced}
            isLoading={pages.isLoading}
            hasPhotos={reviews.some(({ photos }) => photos?.length)}
            retries={pages.retries}
            onCountPress={() => scrollToReview(0)}
            onWrite={write}
            onRatingPress={applySingleRatingFilter}
          />
        }
        ListFooterComponent={
          pages.failure ? (
            <FailureNotice error={pages.failure} onRetry={pages.retry} />
          ) : pages.isLoading ? (
            <ActivityIndicator color={palette.activityIndicatorGrey} style={styles.spinner} />
          ) : undefined
        }
        onEndReached={pages.loadMore}
        onScrollToIndexFailed={({ index }) => scrollToReview(isEnhanced ? index - 1 : index)}
      />
    </ScreenWrapper>
  );
}

export const ProductReviewScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.ProductDisplay.MORE_DETAILS,
});

const styles = StyleSheet.create({ spinner: { paddingVertical: 32 } });
