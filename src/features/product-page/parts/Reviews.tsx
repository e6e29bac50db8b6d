import dayjs from 'dayjs';
import { getCardSizeForReviewScroll } from '@/commerce/images';
import { fontFamily, palette, typography } from '@/design/theme';
import { getFitText } from '@/features/reviews';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { EdgeToEdgeRow, Touchable } from '@/ui/controls';
import { openReviews, ProductDisplayReviewSummary, RatingView, viewedReviewFromProductDetailPage } from '@/ui/reviews';
import { trackFitClick } from '../analytics';
import type { SectionProps } from './section';

const testIds = automation.id.ProductDisplay;
const texts = trKeys.ProductDisplay;
/** How the product fits, according to its reviews. */
export function FitInfo({ page, componentId }: SectionProps) {
  const tr = useTr();
  const { reviewed, fit } = page.reviews;
  const text = getFitText(fit);
  if (!text) return null;
  const openReviewList = () => {
    trackFitClick(reviewed.pc9 ?? '');
    openReviews(componentId, reviewed);
  };
  return (
    <View style={styles.fit} testID={testIds.FitColor}>
      <Text style={styles.fitTitle} testID={testIds.FitText}>
        {tr.withColon(tr.string(texts.FIT))}{' '}
      </Text>
      <Text style={typography.meta} testID={testIds.CustomersSay}>
        {tr.withColon(tr.string(texts.CUSTOMERS_SAY))}{' '}
      </Text>
      <Touchable role="link" hitSlop={14} testID={testIds.TrueToSize} onPress={openReviewList}>
        <Text style={styles.link}>{tr.string(text)}</Text>
      </Touchable>
    </View>
  );
}

export function ReviewSummary({ page, componentId }: SectionProps) {
  const { productName = '', ...reviewed } = page.reviews.reviewed;
  const { code } = page.product;
  return <ProductDisplayReviewSummary {...reviewed} pc9={code} name={productName} componentId={componentId} />;
}

/** The newest reviews side by side. */
export function RecentReviews({ page, componentId }: SectionProps) {
  const tr = useTr();
  const { width } = useWindowDimensions();
  const { reviewed, recent: reviews } = page.reviews;
  if (reviews.length === 0) return null;
  const openReviewList = (reviewIndex?: number) => {
    viewedReviewFromProductDetailPage(reviewed.pc9);
    openReviews(componentId, { ...reviewed, reviewIndex });
  };
  return (
    <View>
      <Text style={styles.label} testID={testIds.MostRecentReviews}>
        {tr.withColon(tr.string(texts.RECENT_REVIEWS))}
      </Text>
      <EdgeToEdgeRow contentContainerStyle={styles.cards}>
        {reviews.map(({ id, rating, title, text, user, created }, index) => (
          <Touchable
            key={id}
            role="link"
            testID={format(testIds.MostRecentReviewsContainer, { index })}
            style={[styles.card, { width: getCardSizeForReviewScroll(reviews.length, width) }]}
            onPress={() => openReviewList(index)}
          >
            <RatingView rating={rating} style={styles.stars} />
            <Text numberOfLines={1} style={styles.cardTitle}>
              {title}
            </Text>
            <Text style={styles.author}>
              {user.name} | {tr.string(trKeys.Reviews.DAYS_AGO, { days: dayjs().diff(created, 'day') })}
            </Text>
            <Text numberOfLines={4} style={styles.text}>
              {text}
            </Text>
          </Touchable>
        ))}
      </EdgeToEdgeRow>
      <Touchable
        role="link"
        testID={testIds.SeeAllLink}
        hitSlop={12}
        style={styles.more}
        onPress={() => openReviewList()}
      >
        <Text style={styles.link}>{tr.string(trKeys.Sustainability.SEE_MORE)}</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  fit: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', marginTop: 24 },
  fitTitle: { ...typography.meta, fontFamily: fontFamily.arialBold },
  link: { ...typography.meta, textDecorationLine: 'underline' },
  label: { ...typography.info, marginBottom: 8 },
  cards: { gap: 16 },
  card: {
    minHeight: 200,
    paddingHorizontal: 24,
    paddingVertical: 16,
    backgroundColor: palette.lightGrey,
  },
  stars: { minHeight: 24, marginLeft: -3 },
  cardTitle: { ...typography.meta, fontFamily: fontFamily.arialBold, marginTop: 4 },
  author: { ...typography.info, fontSize: 10, lineHeight: 14, marginTop: 4 },
  text: { ...typography.meta, marginTop: 8 },
  more: { alignSelf: 'center', marginVertical: 24 },
});
