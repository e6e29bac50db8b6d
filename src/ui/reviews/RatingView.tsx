import { getStarFillRatio } from '@/commerce/ratings';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { openReviews } from './openReviews';

type Props = {
  /** From 0 to 5. Can have decimals. */
  rating?: number;
  reviewCount?: number | string;
  /** If `componentId`, `contentLocale` and `pc9` are set and there are reviews, a tap opens them. */
  componentId?: string;
  contentLocale?: string;
  pc9?: string;
  style?: StyleProp<ViewStyle>;
  automationId?: string;
};

const starSize = 12;
const starPositions = [1, 2, 3, 4, 5];
const { FilledStar, EmptyStar } = SvgRes;

export const hasReviews = (count?: number | string) => Number(count) > 0;

export function RatingView({ rating, reviewCount, componentId, contentLocale, pc9, style, automationId }: Props) {
  const tr = useTr();
  const count = reviewCount === undefined || reviewCount === '' ? Number.NaN : Number(reviewCount);
  const opensReviews = Boolean(componentId && contentLocale && pc9) && count > 0;
  const row = (
    <>
      {starPositions.map((place) => (
        <Star key={place} part={getStarFillRatio(rating, place)} />
      ))}
      {count >= 0 && (
        <Text style={styles.reviewCount} testID={automation.id.ProductDisplay.RatingCount}>
          ({count})
        </Text>
      )}
    </>
  );
  if (!opensReviews)
    return (
      <View style={[styles.stars, style]} testID={automationId}>
        {row}
      </View>
    );
  return (
    <Touchable
      role="link"
      aria-label={`${tr.decimal(rating ?? 0, 1)} / 5 (${count})`}
      style={[styles.stars, style]}
      testID={automationId}
      onPress={() => componentId && openReviews(componentId, { pc9, rating, contentLocale, reviewCount })}
    >
      {row}
    </Touchable>
  );
}

function Star({ part }: { part: number }) {
  const isPartlyFilled = part > 0 && part < 1;
  const Whole = part === 1 ? FilledStar : EmptyStar;
  return (
    <View style={styles.star} testID={isPartlyFilled ? automation.id.ProductDisplay.RatingStars : undefined}>
      <Whole aria-hidden width={starSize} height={starSize} style={styles.inlineStar} />
      {isPartlyFilled && (
        <View style={[styles.cropped, { width: starSize * part }]}>
          <FilledStar aria-hidden width={starSize} height={starSize} style={styles.inlineStar} />
        </View>
      )}
    </View>
  );
}

const topLeftStyle = { position: 'absolute', top: 0, left: 0 } as const;

export const RatingViewStyles = StyleSheet.create({
  star: { width: starSize, height: starSize, marginHorizontal: 3 },
  inlineStar: { ...topLeftStyle, width: starSize, height: starSize },
  cropped: { ...topLeftStyle, height: starSize, overflow: 'hidden' },
  stars: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  reviewCount: { ...typography.meta, marginLeft: 9 },
  containerWithMargin: { marginBottom: 9 },
});

const styles = RatingViewStyles;
