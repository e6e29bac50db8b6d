import { Fragment, memo, type ReactNode } from 'react';
import { getStarFillRatio } from '@/commerce/ratings';
import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';

type Looks = {
  /** Draws empty stars as outlines. */
  emptyStar?: boolean;
  itemSize?: number;
  itemColor?: string;
  emptyColor?: string;
};

export type ReviewIndicatorProps = Looks & {
  /** Null if there are no ratings yet. */
  value?: number | null;
  /** The highest possible number of stars. */
  base?: number;
  style?: StyleProp<ViewStyle>;
  renderFullStar?: () => ReactNode;
  renderHalfStar?: () => ReactNode;
  renderEmptyStar?: () => ReactNode;
  accessibilityLabel?: string;
};

/** Rounds a rating to half stars. Fractions from 0.25 to 0.75 become half a star. */
function roundToHalfStars(value: number) {
  const whole = Math.floor(value);
  const rest = value - whole;
  if (rest < 0.25) return whole;
  return rest > 0.75 ? whole + 1 : whole + 0.5;
}

/** Returns 1, 0.5 or 0 for each star, or an empty list if there is no rating. */
export const getStarFills = (value?: number | null, base = 5) =>
  typeof value === 'number'
    ? Array.from({ length: base }, (_, at) => getStarFillRatio(roundToHalfStars(value), at + 1))
    : [];

/** Shows a rating as stars. */
export function ReviewIndicatorInner({ value, base, style, accessibilityLabel, ...props }: ReviewIndicatorProps) {
  const tr = useTr();
  const defaultLabel =
    typeof value === 'number' ? value + tr.string(translationKeys.keel.reviews.indicatorDefault) : undefined;
  const label = accessibilityLabel ?? defaultLabel;
  const draw = (part: number) => {
    if (part === 1) return props.renderFullStar ? props.renderFullStar() : <FullStar {...props} />;
    if (part === 0) return props.renderEmptyStar ? props.renderEmptyStar() : <EmptyStar {...props} />;
    return props.renderHalfStar ? props.renderHalfStar() : <HalfStar {...props} />;
  };
  return (
    <View
      accessible={label !== undefined}
      accessibilityLabel={label}
      accessibilityRole={label === undefined ? undefined : 'image'}
      style={[styles.row, style]}
    >
      {getStarFills(value, base).map((part, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the stars have no other id
        <Fragment key={at}>{draw(part)}</Fragment>
      ))}
    </View>
  );
}

export const ReviewIndicator = memo(ReviewIndicatorInner);

const starSize = 18;

const getStarSize = (size = starSize) => ({ width: size, height: size * 1.2 });
const getStarTextStyle = (size = starSize) => ({ ...getStarSize(size), fontSize: size, lineHeight: size * 1.2 });

const FullStar = ({ itemSize, itemColor }: Looks) => (
  <Text aria-hidden style={[styles.star, getStarTextStyle(itemSize), itemColor ? { color: itemColor } : undefined]}>
    ★
  </Text>
);

const EmptyStar = ({ itemSize, emptyStar, emptyColor = '#e0e1e2' }: Looks) => (
  <Text aria-hidden style={[styles.star, getStarTextStyle(itemSize), { color: emptyColor }]}>
    {emptyStar ? '☆' : '★'}
  </Text>
);

/** The left half of a full star beside the right half of an empty one. */
const HalfStar = (props: Looks) => (
  <View aria-hidden style={[styles.halves, getStarSize(props.itemSize)]}>
    <View style={styles.half}>
      <FullStar {...props} />
    </View>
    <View style={styles.half}>
      <View style={{ marginLeft: -getStarSize(props.itemSize).width / 2 }}>
        <EmptyStar {...props} />
      </View>
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  star: { color: '#333132', textAlign: 'center', includeFontPadding: false },
  halves: { flexDirection: 'row' },
  half: { flex: 1, overflow: 'hidden' },
});
