import { type ReactNode, useState } from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { border, grays } from '../../palette';
import { pictures } from '../../pictures';
import { parseTypedCount } from './counting';

export const kButtonTouchabilityOpacity = 0.5;

type RenderButton = (count: number, onPress: () => void) => ReactNode;

export type StepperLook = {
  /**
   * "horizontalLeft" puts the count to the left of both buttons, and "vertical" puts one button above the count and one
   * below. With any other value, the count is between the buttons in a row.
   */
  format?: string;
  stepperStyle?: StyleProp<ViewStyle>;
  counterStyle?: StyleProp<TextStyle>;
  prefix?: string;
  prefixStyle?: StyleProp<TextStyle>;
  qtyStyle?: StyleProp<TextStyle>;
  /** Lets the shopper type the count. */
  editable?: boolean;
  increaseButtonImage?: ImageSourcePropType;
  decreaseButtonImage?: ImageSourcePropType;
  qtyChangeButtonStyle?: StyleProp<ViewStyle>;
  qtyChangeImageStyle?: StyleProp<ImageStyle>;
  renderDecreaseButton?: RenderButton;
  renderIncreaseButton?: RenderButton;
  renderText?: (text: string, style: StyleProp<TextStyle>, count: number) => ReactNode;
};

type Props = StepperLook & {
  count: number;
  countUpperLimit?: number;
  isDecreaseDisabled: boolean;
  isIncreaseDisabled: boolean;
  onDecrease: () => void;
  onIncrease: () => void;
  onType: (count: number) => void;
};

/** The look of all steppers. The caller keeps the count and decides when a button is disabled. */
export function StepperView(props: Props) {
  const { format, count, onDecrease, onIncrease } = props;
  const isLeft = format === 'horizontalLeft';
  const isVertical = format === 'vertical';
  const looks = { style: props.qtyChangeButtonStyle, imageStyle: props.qtyChangeImageStyle };

  const decrease = props.renderDecreaseButton ? (
    props.renderDecreaseButton(count, onDecrease)
  ) : (
    <StepButton
      {...looks}
      label="Decrease"
      image={props.decreaseButtonImage ?? pictures.decreaseImage}
      disabled={props.isDecreaseDisabled}
      onPress={onDecrease}
    />
  );
  const increase = props.renderIncreaseButton ? (
    props.renderIncreaseButton(count, onIncrease)
  ) : (
    <StepButton
      {...looks}
      label="Increase"
      image={props.increaseButtonImage ?? pictures.increaseImage}
      layoutStyle={isLeft && style.buttonIncreaseHorizontalLeft}
      disabled={props.isIncreaseDisabled}
      onPress={onIncrease}
    />
  );
  const layoutStyle = isLeft ? style.counterHorizontalLeft : style.counterHorizontalCenter;
  const counter = (
    <Counter {...props} style={props.counterStyle ?? (isVertical ? style.counterVertical : layoutStyle)} />
  );
  const container = isVertical ? style.stepperVerticalContainer : style.stepperHorizontalContainer;
  return (
    <View style={props.stepperStyle ?? container}>
      {isVertical && increase}
      {isLeft && counter}
      {!isVertical && decrease}
      {!isLeft && counter}
      {isVertical ? decrease : increase}
    </View>
  );
}

type ButtonProps = {
  label: string;
  image: ImageSourcePropType;
  layoutStyle?: StyleProp<ImageStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  style?: StyleProp<ViewStyle>;
  disabled: boolean;
  onPress: () => void;
};

const StepButton = ({ label, image, disabled, onPress, ...looks }: ButtonProps) => (
  <TouchableOpacity
    accessibilityLabel={label}
    accessibilityRole="button"
    activeOpacity={kButtonTouchabilityOpacity}
    disabled={disabled}
    onPress={onPress}
    style={looks.style}
  >
    <Image
      resizeMode="contain"
      source={image}
      style={[style.buttonImage, disabled && style.disabledImage, looks.layoutStyle, looks.imageStyle]}
    />
  </TouchableOpacity>
);

function Counter({ count, prefix, style: counterStyle, ...props }: Props & { style: StyleProp<TextStyle> }) {
  if (props.renderText) return props.renderText(prefix ? `${prefix} ${count}` : String(count), counterStyle, count);
  if (props.editable) return <CountField {...props} count={count} prefix={prefix} style={counterStyle} />;
  return (
    <Text aria-live="polite" style={counterStyle}>
      {prefix ? <Text style={props.prefixStyle}>{prefix}</Text> : null}
      <Text style={props.qtyStyle}>{count}</Text>
    </Text>
  );
}

/** The field may be empty during typing, because otherwise the first digit could not be replaced. */
function CountField({ count, prefix, ...props }: Omit<Props, 'style'> & { style: StyleProp<TextStyle> }) {
  const [isEmpty, setIsEmpty] = useState(false);
  return (
    <>
      {prefix ? <Text style={props.prefixStyle}>{prefix}</Text> : null}
      <TextInput
        accessibilityLabel={prefix || 'Quantity'}
        keyboardType="phone-pad"
        maxLength={9}
        onBlur={() => setIsEmpty(false)}
        onChangeText={(text) => {
          const typed = parseTypedCount(text, props.countUpperLimit);
          setIsEmpty(typed === undefined);
          if (typed !== undefined) props.onType(typed);
        }}
        selectTextOnFocus
        style={[props.style, style.field]}
        value={isEmpty ? '' : String(count)}
      />
    </>
  );
}

const boxStyle = {
  alignItems: 'center',
  alignSelf: 'flex-start',
  borderWidth: 1,
  borderColor: grays.five,
  borderRadius: border.radius,
} as const;
const countTextStyle = { fontSize: 16, lineHeight: 22, textAlign: 'center', fontVariant: ['tabular-nums'] } as const;

export const style = StyleSheet.create({
  // With its margin, the button is 44 pixels wide and high: large enough for a finger.
  buttonImage: { width: 20, height: 20, margin: 12 },
  disabledImage: { opacity: 0.3 },
  stepperHorizontalContainer: { ...boxStyle, flexDirection: 'row' },
  stepperVerticalContainer: boxStyle,
  counterHorizontalCenter: { ...countTextStyle, minWidth: 36 },
  counterHorizontalLeft: { ...countTextStyle, minWidth: 36, marginHorizontal: 12 },
  counterVertical: { ...countTextStyle, minWidth: 44 },
  buttonIncreaseHorizontalLeft: { marginLeft: 4 },
  field: { width: 52, minHeight: 44, backgroundColor: grays.one },
});
