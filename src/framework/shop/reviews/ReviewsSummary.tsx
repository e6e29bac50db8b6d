import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { ReviewIndicator, type ReviewIndicatorProps } from './ReviewIndicator';

type Props = {
  value: number;
  count?: number;
  /** The highest possible rating. */
  base?: number;
  /** The percentage of reviewers who recommend the product. */
  recommend?: number;
  reviewIndicatorProps?: ReviewIndicatorProps;
  reviewIndicatorTitleText?: string;
  /** Shown instead of the number of reviews. */
  reviewIndicatorSubtitle?: string;
  hideReviewIndicatorSubtitle?: boolean;
  style?: StyleProp<ViewStyle>;
  rowStyle?: StyleProp<ViewStyle>;
  reviewIndicatorRowStyle?: StyleProp<ViewStyle>;
  reviewIndicatorTitleTextStyle?: StyleProp<TextStyle>;
  averageStyle?: StyleProp<TextStyle>;
  countStyle?: StyleProp<TextStyle>;
  recommendStyle?: StyleProp<TextStyle>;
};

/** Shows the average rating, the number of reviews and how many reviewers recommend the product. */
export function ReviewsSummary({ value, count, base = 5, recommend, ...props }: Props) {
  const tr = useTr();
  const [average, best] = [value, base].map((number) => tr.number(number, { maximumFractionDigits: 1 }));
  const row = [styles.row, props.rowStyle];
  return (
    <View style={[styles.summary, props.style]}>
      <View style={[row, props.reviewIndicatorRowStyle]}>
        {props.reviewIndicatorTitleText ? (
          <Text style={props.reviewIndicatorTitleTextStyle}>{props.reviewIndicatorTitleText}</Text>
        ) : null}
        <ReviewIndicator value={value} {...props.reviewIndicatorProps} />
        <Text style={[styles.average, props.averageStyle]}>{`${average} / ${best}`}</Text>
      </View>
      {!props.hideReviewIndicatorSubtitle && (
        <View style={row}>
          <Text style={props.countStyle}>{props.reviewIndicatorSubtitle || `based on ${count} reviews`}</Text>
        </View>
      )}
      {recommend ? (
        <View style={row}>
          <Text style={[styles.recommend, props.recommendStyle]}>
            {tr.string(translationKeys.keel.reviews.recommendCount, { recommendPercent: recommend })}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { padding: 10 },
  row: { flexDirection: 'row', alignItems: 'flex-end', paddingBottom: 5 },
  average: { paddingLeft: 10 },
  recommend: { paddingTop: 10 },
});
