import dayjs from 'dayjs';
import type { ComponentProps, ReactNode } from 'react';
import { translationKeys, useTr } from '@/i18n';
import { dates } from '@/platform/text';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Button } from '../../Button';
import { MoreText } from '../../controls/MoreText';
import { ReviewIndicator, type ReviewIndicatorProps } from './ReviewIndicator';
import { SyndicationIndicator, type SyndicationSource } from './SyndicationIndicator';

/**
 * Which answers of reviewers to "Do you recommend this product?" are shown. `PositiveOnly` shows only yes, and
 * `NegativeOnly` only no.
 */
export enum RecommendationDisplayTypes {
  Never = 0,
  Always = 1,
  PositiveOnly = 2,
  NegativeOnly = 3,
}

export type ReviewFields = {
  rating?: number;
  title?: string;
  text?: string;
  user?: { name?: string; isVerifiedBuyer?: boolean };
  created?: Date | number | string;
  /** Null if the author has not said whether they recommend the product. */
  isRecommended?: boolean | null;
  feedback?: { positive?: number };
  isSyndicated?: boolean;
  syndicationSource?: SyndicationSource;
};

export type ReviewStyles = {
  style?: StyleProp<ViewStyle>;
  rowStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  userStyle?: StyleProp<TextStyle>;
  verifiedStyle?: StyleProp<TextStyle>;
  verifiedImageStyle?: StyleProp<ImageStyle>;
  verifiedRowStyle?: StyleProp<ViewStyle>;
  helpfulStyle?: StyleProp<TextStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  moreTextStyle?: StyleProp<TextStyle>;
  recommendedStyle?: StyleProp<TextStyle>;
  recommendedImageStyle?: StyleProp<ImageStyle>;
  recommendedImageBoxStyle?: StyleProp<ViewStyle>;
  recommendedRowStyle?: StyleProp<ViewStyle>;
};

export type ReviewItemProps = ReviewFields &
  ReviewStyles & {
    showRecommendations?: RecommendationDisplayTypes;
    indicateSyndicated?: boolean;
    renderSyndicatedIndicator?: (source: SyndicationSource) => ReactNode;
    recommendedImage?: ImageSourcePropType;
    verifiedImage?: ImageSourcePropType;
    reviewIndicatorProps?: ReviewIndicatorProps;
    moreTextProps?: Partial<ComponentProps<typeof MoreText>>;
    /** The buttons "Helpful" and "Not Helpful" are shown only if both handlers are set. */
    onHelpful?: (review: ReviewItemProps) => void;
    onNotHelpful?: (review: ReviewItemProps) => void;
  };

const { Always, PositiveOnly, NegativeOnly } = RecommendationDisplayTypes;

export const isRecommendationShown = (isRecommended?: boolean | null, rule = Always) =>
  typeof isRecommended === 'boolean' && (rule === Always || rule === (isRecommended ? PositiveOnly : NegativeOnly));

const maxTextLength = 325;

export function ReviewItem(props: ReviewItemProps) {
  const { text = '', user, title, rowStyle, syndicationSource: source } = props;
  const tr = useTr();
  const { reviews } = translationKeys.keel;
  const isFromElsewhere = props.indicateSyndicated && props.isSyndicated && source?.LogoImageUrl;
  return (
    <View style={[styles.item, props.style]}>
      <View style={[styles.row, rowStyle]}>
        <ReviewIndicator value={props.rating} style={styles.stars} {...props.reviewIndicatorProps} />
        {title ? <Text style={[styles.title, props.titleStyle]}>{title}</Text> : null}
      </View>
      <Author {...props} />
      {user?.isVerifiedBuyer && (
        <View style={[styles.row, styles.verifiedRow, rowStyle, props.verifiedRowStyle]}>
          {props.verifiedImage && <Image source={props.verifiedImage} style={props.verifiedImageStyle} />}
          <Text style={[styles.verified, props.verifiedStyle]}>{tr.string(reviews.verified)}</Text>
        </View>
      )}
      {text ? (
        <MoreText
          text={text}
          numberOfCharacters={maxTextLength}
          containerStyle={[styles.row, rowStyle]}
          textMoreLessStyle={props.moreTextStyle}
          {...props.moreTextProps}
        />
      ) : null}
      <Recommendation {...props} />
      {props.feedback?.positive ? (
        <View style={[styles.row, rowStyle]}>
          <Text style={[styles.helpful, props.helpfulStyle]}>
            {tr.string(reviews.helpfulCount, { count: props.feedback.positive })}
          </Text>
        </View>
      ) : null}
      {isFromElsewhere &&
        (props.renderSyndicatedIndicator ? (
          props.renderSyndicatedIndicator(source)
        ) : (
          <SyndicationIndicator source={source} rowStyle={rowStyle} />
        ))}
      <Votes {...props} />
    </View>
  );
}

function Author({ user, created, rowStyle, userStyle }: ReviewItemProps) {
  const day = created ? dayjs(created) : undefined;
  if (!user && !day) return null;
  const by = user?.name ? `By ${user.name}` : '';
  const on = day?.isValid() ? ` on ${dates.short(day)}` : '';
  return (
    <View style={[styles.row, rowStyle]}>
      <Text style={[styles.user, userStyle]}>{by + on}</Text>
    </View>
  );
}

function Recommendation({ isRecommended, showRecommendations, recommendedImage, ...looks }: ReviewItemProps) {
  const tr = useTr();
  const { recommended, notRecommended } = translationKeys.keel.reviews;
  if (!isRecommendationShown(isRecommended, showRecommendations)) return null;
  return (
    <View style={[styles.row, styles.line, looks.rowStyle, looks.recommendedRowStyle]}>
      {recommendedImage && (
        <View style={looks.recommendedImageBoxStyle}>
          <Image source={recommendedImage} style={looks.recommendedImageStyle} />
        </View>
      )}
      <Text style={[styles.recommended, looks.recommendedStyle]}>
        {tr.string(isRecommended ? recommended : notRecommended)}
      </Text>
    </View>
  );
}

function Votes(props: ReviewItemProps) {
  const tr = useTr();
  const { helpful, notHelpful } = translationKeys.keel.reviews;
  const { onHelpful, onNotHelpful } = props;
  if (!onHelpful || !onNotHelpful) return null;
  const style = [styles.button, props.buttonStyle];
  return (
    <View style={[styles.row, styles.line, props.rowStyle]}>
      <Button light title={tr.string(helpful)} style={style} onPress={() => onHelpful(props)} />
      <Button light title={tr.string(notHelpful)} style={style} onPress={() => onNotHelpful(props)} />
    </View>
  );
}

const styles = StyleSheet.create({
  item: { padding: 10 },
  row: { paddingBottom: 8 },
  line: { flexDirection: 'row' },
  stars: { marginLeft: -3, marginBottom: 2 },
  title: { fontWeight: 'bold' },
  user: { color: '#555' },
  verifiedRow: { flexDirection: 'row', alignItems: 'center', paddingBottom: 3 },
  verified: { color: '#c45500', fontSize: 12, fontWeight: 'bold' },
  recommended: { color: '#000', fontSize: 15 },
  helpful: { color: '#555', fontSize: 14 },
  button: { width: 120, marginTop: 8, marginRight: 10 },
});
