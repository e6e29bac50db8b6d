import { useState } from 'react';
import type { Review } from '@/data/reviewRecords';
import { SvgRes } from '@/design/resources';
import { fontFamily, palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { RatingView } from '@/ui/reviews';
import type { GivenFeedback, ReviewHelpfulnessVote } from '../list/useVotes';
import { ReviewImageCarousel } from '../photos/ReviewImageCarousel';
import { FitLine, ReviewerInfo, ReviewerLine } from './ReviewFacts';
import { ReviewFeedback } from './ReviewFeedback';

const testIds = automation.id.DetailedProductReview;

type Props = {
  review: Review;
  /** The position in the list, for automation ids. */
  index: number;
};

/** The short form of a review, without details about the reviewer. */
export const ReviewItem = ({ review, index }: Props) => (
  <View style={styles.item}>
    <ReviewHead review={review} index={index} />
    <Text style={typography.meta} testID={format(testIds.UserReviewDescription, { index })}>
      {review.text}
    </Text>
  </View>
);

type ReviewItemV2Props = Props & {
  pc9?: string;
  opinion: GivenFeedback;
  onVote: (id: string, vote: ReviewHelpfulnessVote) => void;
  onReport: (id: string) => void;
};

export function ReviewItemV2({ review, index, pc9, opinion, onVote, onReport }: ReviewItemV2Props) {
  const { id = '', title, text, context, isRecommended } = review;
  return (
    <View style={styles.item}>
      <ReviewHead review={review} index={index} />
      <Text style={styles.title} testID={format(testIds.UserReviewTitle, { index })}>
        {title}
      </Text>
      <ClampedText text={text} testID={format(testIds.UserReviewDescription, { index })} />
      <FitLine review={review} testID={format(testIds.UserFitContainer, { index })} />
      <ReviewerInfo reviewContext={context} />
      {isRecommended !== undefined && <Recommendation isRecommended={isRecommended} index={index} />}
      <ReviewImageCarousel review={review} pc9={pc9} />
      <ReviewFeedback
        positiveCount={review.totalPositiveFeedbackCount}
        negativeCount={review.totalNegativeFeedbackCount}
        inappropriateCount={review.totalInappropriateFeedbackCount}
        opinion={opinion}
        onVote={(vote) => onVote(id, vote)}
        onReport={() => onReport(id)}
      />
    </View>
  );
}

const ReviewHead = ({ review, index }: Props) => (
  <>
    {review.rating > 0 && (
      <RatingView
        rating={review.rating}
        style={styles.stars}
        automationId={format(testIds.UserReviewStars, { index })}
      />
    )}
    <ReviewerLine review={review} testID={format(testIds.UserReviewName, { index })} />
  </>
);

const maxCollapsedLines = 4;

/** Long texts are shortened until the shopper expands them. The lines are counted once, before any are hidden. */
function ClampedText({ text, testID }: { text: string; testID: string }) {
  const [lineCount, setLineCount] = useState(0);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Text
        numberOfLines={lineCount > maxCollapsedLines && !isOpen ? maxCollapsedLines : undefined}
        style={typography.meta}
        testID={testID}
        onTextLayout={lineCount ? undefined : ({ nativeEvent }) => setLineCount(nativeEvent.lines.length)}
      >
        {text}
      </Text>
      <ShowMoreToogle numOfLines={lineCount} showMore={isOpen} onPress={() => setIsOpen(!isOpen)} />
    </>
  );
}

type ToggleProps = { numOfLines: number; numOfPermissibleLines?: number; showMore: boolean; onPress: () => void };

function ShowMoreToogle({ numOfLines, numOfPermissibleLines = maxCollapsedLines, showMore, onPress }: ToggleProps) {
  const tr = useTr();
  const { READ_MORE, READ_LESS } = trKeys.ProductDisplay;
  if (numOfLines <= numOfPermissibleLines) return null;
  return (
    <Touchable role="button" aria-expanded={showMore} hitSlop={12} style={styles.toggle} onPress={onPress}>
      <Text style={styles.link}>{tr.string(showMore ? READ_LESS : READ_MORE)}</Text>
    </Touchable>
  );
}

function Recommendation({ isRecommended, index }: { isRecommended: boolean | null; index: number }) {
  const tr = useTr();
  const { ImageAltText, ProductDisplay, WriteReview } = trKeys;
  const Icon = isRecommended ? SvgRes.IconCheckDark : SvgRes.CloseDark;
  return (
    <View style={styles.recommendation}>
      <Icon
        aria-label={tr.string(isRecommended ? ImageAltText.CHECK_MARK : ImageAltText.DIAGONAL_CROSS)}
        width={20}
        height={20}
      />
      <Text style={styles.recommendationText} testID={format(testIds.UserRecommedText, { index })}>
        <Text style={styles.bold}>{tr.string(isRecommended ? WriteReview.YES : WriteReview.NO)}, </Text>
        {tr.string(
          isRecommended ? ProductDisplay.I_RECOMMEND_THIS_PRODUCT : ProductDisplay.I_DO_NOT_RECOMMEND_THIS_PRODUCT,
        )}
      </Text>
    </View>
  );
}

const boldText = { fontFamily: fontFamily.arialBold };

const styles = StyleSheet.create({
  item: {
    gap: 4,
    marginHorizontal: 24,
    paddingVertical: 16,
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
  },
  stars: { minHeight: 24, marginLeft: -3 },
  title: { ...typography.paragraph, ...boldText, fontSize: 14, lineHeight: 20 },
  toggle: { alignSelf: 'flex-end' },
  link: { ...typography.meta, textDecorationLine: 'underline' },
  recommendation: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 4 },
  recommendationText: { ...typography.meta, flexShrink: 1 },
  bold: boldText,
});
