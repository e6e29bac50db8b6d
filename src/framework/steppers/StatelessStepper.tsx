import omit from 'lodash/omit';
import { type StyleProp, Text, type TextStyle } from '@/platform/ui';
import { canDecrease, canIncrease } from '../shop/options/counting';
import { type StepperLook, StepperView } from '../shop/options/StepperView';

type Props = Omit<StepperLook, 'prefixStyle' | 'qtyStyle' | 'qtyChangeButtonStyle' | 'qtyChangeImageStyle'> & {
  count: number;
  countUpperLimit?: number;
  /** Called with every new count, including typed ones. */
  onChange?: (count: number) => void;
  onDecreaseButtonPress?: (count: number) => void;
  onIncreaseButtonPress?: (count: number) => void;
};

const renderPlainText = (text: string, style: StyleProp<TextStyle>) => (
  <Text aria-live="polite" style={style}>
    {text}
  </Text>
);

/**
 * Shows a count that the caller keeps, and passes every change to `onChange`. The buttons cannot change the count to 0,
 * or from 0 to another number.
 */
export function StatelessStepper({ onChange, onDecreaseButtonPress, onIncreaseButtonPress, ...props }: Props) {
  const { count, countUpperLimit, editable } = props;
  const step = (by: number, onPress?: (count: number) => void) => {
    const next = count && count + by;
    if (!next) return;
    onPress?.(next);
    onChange?.(next);
  };
  // If the count is 0, the caller's render functions are not used.
  const look = count ? props : omit(props, 'renderDecreaseButton', 'renderIncreaseButton', 'renderText');
  return (
    <StepperView
      renderText={editable ? undefined : renderPlainText}
      {...look}
      isDecreaseDisabled={!canDecrease(count, 1)}
      isIncreaseDisabled={!count || !canIncrease(count, countUpperLimit || Number.POSITIVE_INFINITY)}
      onDecrease={() => step(-1, onDecreaseButtonPress)}
      onIncrease={() => step(1, onIncreaseButtonPress)}
      onType={(typed) => onChange?.(typed)}
    />
  );
}
