import { reviewsV2Enabled } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { tappedBeTheFirstToWriteAReview } from './analytics';
import { openReviews } from './openReviews';
import { hasReviews, RatingView } from './RatingView';

type Props = {
  componentId: string;
  pc9: string;
  contentLocale: string;
  rating?: number;
  reviewCount?: number;
  name?: string;
  colorName?: string;
  imageUrl?: string;
};

const testIds = automation.id.ProductReviewSummary;

/**
 * Shows the rating, and opens the reviews when tapped. If there are no reviews, it invites the shopper to write the
 * first one.
 */
export function ProductDisplayReviewSummary({
  componentId,
  name = '',
  colorName = '',
  imageUrl = '',
  ...props
}: Props) {
  const tr = useTr();
  const canInvite = useAppSelector(reviewsV2Enabled);
  const { pc9, rating, reviewCount } = props;
  const isReviewed = hasReviews(reviewCount);

  const invite = () => {
    tappedBeTheFirstToWriteAReview(pc9);
    const entry = { skuCode: pc9, skuColor: colorName, styleName: name, imageUrl };
    const passProps = { productComponentId: componentId, entry };
    navShowModal({ name: 'WriteReviewScreen', passProps }).catch(() => {});
  };
  return (
    <View style={styles.reviewsContainer}>
      <Touchable
        role="link"
        aria-label={tr.string(trKeys.ProductDisplay.REVIEWS)}
        disabled={!isReviewed}
        testID={testIds.Container}
        style={styles.ratingsContainer}
        onPress={() => openReviews(componentId, { ...props, colorName, imageUrl, productName: name })}
      >
        <Text style={styles.reviews} testID={testIds.Text}>
          {tr.string(trKeys.ProductDisplay.REVIEWS)}
        </Text>
        <RatingView
          rating={rating}
          reviewCount={reviewCount}
          style={styles.starsIndicator}
          automationId={testIds.Stars}
        />
      </Touchable>
      {canInvite && reviewCount === 0 && (
        <Touchable role="button" testID={testIds.WriteAReview} style={styles.invitation} onPress={invite}>
          <Text style={typography.meta} testID={testIds.NoReview}>
            {tr.string(trKeys.WriteReview.WRITE_A_REVIEW_CTA_PREFIX)}
            <Text style={styles.writeAReviewCTA}>{tr.string(trKeys.WriteReview.WRITE_A_REVIEW_CTA)}</Text>
          </Text>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  reviewsContainer: { marginTop: 10, marginBottom: 28 },
  ratingsContainer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    flexWrap: 'wrap',
    columnGap: 12,
    minHeight: 40,
  },
  reviews: typography.header4,
  starsIndicator: { marginRight: -3, paddingBottom: 5 },
  invitation: { justifyContent: 'center', minHeight: 44 },
  writeAReviewCTA: { textDecorationLine: 'underline' },
});
