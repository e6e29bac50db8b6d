import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { type GivenFeedback, ReviewHelpfulnessVote } from '../list/useVotes';

type Props = {
  positiveCount?: number;
  negativeCount?: number;
  inappropriateCount?: number;
  opinion: GivenFeedback;
  onVote: (vote: ReviewHelpfulnessVote) => void;
  onReport: () => void;
};

const testIds = automation.id.DetailedProductReview;
const texts = trKeys.Reviews;

/**
 * The buttons to vote on a review or to report it. The shopper can vote once and report once, but cannot both mark a
 * review as helpful and report it.
 */
export function ReviewFeedback({ positiveCount = 0, negativeCount = 0, inappropriateCount = 0, ...props }: Props) {
  const tr = useTr();
  const { vote, isReported, added } = props.opinion;
  const { POSITIVE, NEGATIVE } = ReviewHelpfulnessVote;
  return (
    <View style={styles.row}>
      <Text style={typography.meta} testID={testIds.FeedbackTitle}>
        {tr.string(texts.FEEDBACK_SECTION_LABEL)}
      </Text>
      <FeedbackButton
        label={tr.string(texts.FEEDBACK_SUBMIT_POSITIVE_LABEL, { count: positiveCount + added.positive })}
        isOpen={!vote && !isReported}
        testID={testIds.PositiveFeedback}
        onPress={() => props.onVote(POSITIVE)}
      />
      <FeedbackButton
        label={tr.string(texts.FEEDBACK_SUBMIT_NEGATIVE_LABEL, { count: negativeCount + added.negative })}
        isOpen={!vote}
        testID={testIds.NegativeFeedback}
        onPress={() => props.onVote(NEGATIVE)}
      />
      <FeedbackButton
        label={tr.string(texts.FEEDBACK_SUBMIT_INAPPROPRIATE_LABEL, {
          count: inappropriateCount + added.inappropriate,
        })}
        isOpen={!isReported && vote !== POSITIVE}
        testID={testIds.ReportFeedback}
        onPress={props.onReport}
      />
    </View>
  );
}

type FeedbackButtonProps = { label: string; isOpen: boolean; testID: string; onPress: () => void };

const FeedbackButton = ({ label, isOpen, testID, onPress }: FeedbackButtonProps) => (
  <Touchable role="button" disabled={!isOpen} testID={testID} style={styles.answer} onPress={onPress}>
    <Text style={[styles.label, !isOpen && styles.given]}>{label}</Text>
  </Touchable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 16, marginTop: 8 },
  answer: { minHeight: 44, justifyContent: 'center' },
  label: { ...typography.meta, textDecorationLine: 'underline' },
  given: { color: palette.grey, textDecorationLine: 'none' },
});
