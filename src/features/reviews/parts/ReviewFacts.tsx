import dayjs from 'dayjs';
import capitalize from 'lodash/capitalize';
import type { Review } from '@/data/reviewRecords';
import { fontFamily, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { dates } from '@/platform/text';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { getFitTextFromReviewDimension, getReviewerInfo } from '../model/reviewer';

/** The name of the reviewer, and the age of the review. */
export function ReviewerLine({ review: { user, created }, testID }: { review: Review; testID?: string }) {
  const tr = useTr();
  const written = created ? dates.ago(dayjs(created), tr.currentLocale()) : '';
  return (
    <Text style={styles.author} testID={testID}>
      {[user.name, written].filter(Boolean).join(' | ')}
    </Text>
  );
}

type LabelledTextProps = { label: string; value: string; testID?: string; labelStyle?: StyleProp<TextStyle> };

function LabelledText({ label, value, testID, labelStyle = styles.bold }: LabelledTextProps) {
  const tr = useTr();
  return (
    <Text style={typography.meta} testID={testID}>
      <Text style={labelStyle}>{tr.withColon(label)} </Text>
      {value}
    </Text>
  );
}

/** How the product fits the reviewer. */
export function FitLine({ review, testID }: { review: Review; testID?: string }) {
  const tr = useTr();
  const text = getFitTextFromReviewDimension(review.dimensions);
  if (!text) return null;
  const label = tr.string(trKeys.ProductDisplay.FIT);
  return <LabelledText label={capitalize(label)} value={tr.string(text)} testID={testID} />;
}

type InfoProps = { reviewContext?: Review['context']; containerStyle?: StyleProp<ViewStyle> };

/** The body measurements of the reviewer, which help shoppers to judge the fit. */
export function ReviewerInfo({ reviewContext, containerStyle }: InfoProps) {
  const tr = useTr();
  const { height, weight, bodyType } = getReviewerInfo(reviewContext, tr);
  const { HEIGHT, WEIGHT, BODY_TYPE } = trKeys.WriteReview;
  if (!height && !weight && !bodyType) return null;
  return (
    <View style={containerStyle}>
      {height && <LabelledText label={tr.string(HEIGHT)} value={height} />}
      {weight && <LabelledText label={tr.string(WEIGHT)} value={weight} />}
      {bodyType && <LabelledText label={tr.string(BODY_TYPE)} value={bodyType} />}
    </View>
  );
}

const styles = StyleSheet.create({
  author: { ...typography.info, marginBottom: 8 },
  bold: { fontFamily: fontFamily.arialBold },
});
