import capitalize from 'lodash/capitalize';
import { capitaliseLabel } from '@/commerce/text';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { RatingView, type ReviewedProduct } from '@/ui/reviews';
import { FitRatingView } from '../parts/FitRatingView';
import { RatingSnapshotView } from '../parts/RatingSnapshotView';
import { ReviewsImageCarousel } from '../photos/ReviewsImageCarousel';

type Props = Pick<ReviewedProduct, 'pc9' | 'contentLocale' | 'reviewCount'> & {
  initialAverageRating?: number;
  summary?: { ratingDistribution: { value: number; count: number }[]; fitAverageRating?: number };
  isEnhanced: boolean;
  hasPhotos: boolean;
  isLoading: boolean;
  retries: number;
  onCountPress: () => void;
  onWrite: () => void;
  onRatingPress: (stars: number) => void;
};

const testIds = automation.id.DetailedProductReview;

/** A summary of all reviews. */
export function ReviewsHeader({ pc9, contentLocale, reviewCount = 0, initialAverageRating, summary, ...props }: Props) {
  const tr = useTr();
  const { isEnhanced } = props;
  const reviews = tr.string(trKeys.ProductDisplay.REVIEWS);
  const fit = typeof summary?.fitAverageRating === 'number' && (
    <View>
      <Text role="heading" style={styles.title} testID={testIds.FitRatingTitle}>
        {tr.string(trKeys.Reviews.AVERAGE_FIT_RATING)}
      </Text>
      <FitRatingView fitRating={summary.fitAverageRating} reviewsV2Enabled={isEnhanced} />
    </View>
  );
  return (
    <View style={styles.header}>
      <View style={styles.row}>
        {initialAverageRating ? (
          <View style={styles.average}>
            <RatingView rating={initialAverageRating} automationId={testIds.AverageRatingStars} />
            <Text style={typography.metaBold} testID={testIds.AverageRatingValue}>
              {tr.decimal(initialAverageRating, 1)}
            </Text>
          </View>
        ) : (
          <View />
        )}
        <Touchable role="link" testID={testIds.TotalReviewCount} style={styles.link} onPress={props.onCountPress}>
          <Text style={typography.meta}>
            {reviewCount} {capitalize(reviews)}
          </Text>
        </Touchable>
      </View>
      <Touchable role="link" testID={testIds.WriteAReview} style={styles.link} onPress={props.onWrite}>
        <Text style={styles.underlined}>{capitaliseLabel(tr, trKeys.WriteReview.WRITE_A_REVIEW_CTA)}</Text>
      </Touchable>
      {!isEnhanced && fit}
      {summary && (
        <RatingSnapshotView
          ratingDistribution={summary.ratingDistribution}
          applyRatingFilter={isEnhanced ? props.onRatingPress : undefined}
        />
      )}
      {isEnhanced && fit}
      {isEnhanced && (
        <ReviewsImageCarousel
          pc9={pc9}
          contentLocale={contentLocale}
          retries={props.retries}
          isHeld={props.isLoading && !summary}
          isExpected={props.hasPhotos}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: 16, paddingHorizontal: 24, paddingBottom: 16 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', columnGap: 16 },
  average: { flexDirection: 'row', alignItems: 'center', gap: 8, marginLeft: -3 },
  link: { minHeight: 44, alignSelf: 'flex-start', justifyContent: 'center' },
  underlined: { ...typography.meta, textDecorationLine: 'underline' },
  title: { ...typography.header4, marginTop: 8, marginBottom: 16 },
});
