import isEqual from 'lodash/isEqual';
import pick from 'lodash/pick';
import { type ReactNode, useEffect, useState } from 'react';
import { type StyleProp, Text, type TextStyle, TouchableOpacity, View, type ViewStyle } from '@/platform/ui';
import { type Choice, findDefaultChoice, getDeprecationWarnings, noChoice, toChoice } from './choice';
import { Swatch, type SwatchProps, type SwatchStyles, style, swatchStyleNames } from './Swatch';

type LabelProps = {
  /** Shows the name of the selected swatch above the swatches. */
  label?: boolean;
  title?: string;
  renderLabel?: (swatch: Choice['swatch']) => ReactNode;
  labelContainerStyle?: StyleProp<ViewStyle>;
  labelTitleStyle?: StyleProp<TextStyle>;
  labelValueStyle?: StyleProp<TextStyle>;
};

type MoreLessProps = {
  renderMoreLess?: (showMore: boolean) => ReactNode;
  /** Called when the button for more swatches is pressed, instead of showing them in the row. */
  onClickPlus?: () => void;
  moreLessStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
};

export type SwatchesProps = SwatchStyles &
  LabelProps &
  MoreLessProps & {
    items: readonly SwatchProps[];
    defaultValue?: string;
    onChangeSwatch?: (value: string) => void;
    onColorPress?: (swatch: SwatchProps) => void;
    disabled?: boolean;
    renderSwatch?: (swatch: SwatchProps) => ReactNode;
    /** How many swatches are visible until the shopper presses the button for more. 0 shows all of them. */
    maxSwatches?: number;
    /** Shows the button for more swatches below the row instead of at its end. */
    separateMoreButton?: boolean;
    showingMoreStyle?: StyleProp<ViewStyle>;
    showingLessStyle?: StyleProp<ViewStyle>;
    style?: StyleProp<ViewStyle>;
  };

/** Logs errors in the caller's handlers, so that they cannot undo the selection. */
function callSafely(callHandler: () => void) {
  try {
    callHandler();
  } catch (error) {
    console.error(error);
  }
}

/** Lets the shopper select one value of a product option: a colour, a pattern or a size. */
export function Swatches(props: SwatchesProps) {
  const { items, defaultValue, maxSwatches = 0, onColorPress, onChangeSwatch } = props;
  const [selected, setSelected] = useState(() => findDefaultChoice(items, defaultValue) ?? noChoice);
  const [shouldShowMoreLess] = useState(maxSwatches !== 0 && maxSwatches < items.length);
  const [showMore, setShowMore] = useState(false);

  // Many callers create a new list on each render. If its content has not changed, the selection must not be reset.
  const [lastProps, setLastProps] = useState({ items, defaultValue });
  if (lastProps.items !== items || lastProps.defaultValue !== defaultValue) {
    setLastProps({ items, defaultValue });
    if (!isEqual(lastProps, { items, defaultValue })) setSelected(findDefaultChoice(items, defaultValue) ?? selected);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: developers need each warning only once
  useEffect(() => {
    for (const warning of getDeprecationWarnings(items)) console.error(warning);
  }, []);

  const select = (swatch: SwatchProps) => {
    setSelected(toChoice(swatch));
    callSafely(() => onColorPress?.(swatch));
    callSafely(() => onChangeSwatch?.(swatch.value ?? ''));
  };
  const looks = pick(props, swatchStyleNames);
  const visibleItems = shouldShowMoreLess && !showMore && maxSwatches > 0 ? items.slice(0, maxSwatches) : items;
  const toggle = shouldShowMoreLess && (
    <MoreLess {...props} showMore={showMore} onPress={props.onClickPlus ?? (() => setShowMore(!showMore))} />
  );
  return (
    <>
      {props.label && <SwatchLabel {...props} swatch={selected.swatch} />}
      <View style={[style.container, showMore ? props.showingMoreStyle : props.showingLessStyle, props.style]}>
        {visibleItems.map((item, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two swatches may have the same value
          <View key={index}>
            <Swatch
              index={index}
              disabled={props.disabled || item.available === false}
              {...looks}
              selected={selected.index === index}
              onSelect={select}
              render={props.renderSwatch}
              {...item}
            />
          </View>
        ))}
        {!props.separateMoreButton && toggle}
      </View>
      {props.separateMoreButton && toggle}
    </>
  );
}

function SwatchLabel({ swatch, title = 'Selected', renderLabel, ...props }: LabelProps & { swatch: Choice['swatch'] }) {
  if (renderLabel) return renderLabel(swatch);
  return (
    <View style={[style.labelContainer, props.labelContainerStyle]}>
      <Text style={[style.labelTitle, props.labelTitleStyle]}>{`${title}: `}</Text>
      <Text style={props.labelValueStyle}>{swatch.name}</Text>
    </View>
  );
}

const MoreLess = ({ showMore, onPress, ...props }: MoreLessProps & { showMore: boolean; onPress: () => void }) => (
  <TouchableOpacity
    accessibilityLabel="Toggle More/Less Swatches"
    accessibilityRole="button"
    activeOpacity={0.8}
    aria-expanded={showMore}
    hitSlop={10}
    onPress={onPress}
    style={props.moreLessStyle}
  >
    {props.renderMoreLess ? (
      props.renderMoreLess(showMore)
    ) : (
      <Text style={[style.textItem, props.textStyle]}>{showMore ? '-' : '+'}</Text>
    )}
  </TouchableOpacity>
);
