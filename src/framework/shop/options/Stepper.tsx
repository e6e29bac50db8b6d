import { useState } from 'react';
import type { ImageSourcePropType } from '@/platform/ui';
import { canDecrease, canIncrease } from './counting';
import { StepperFace, type StepperLook } from './StepperFace';

export type StepperProps = StepperLook & {
  /** Where counting begins. */
  count?: number;
  countLowerLimit?: number;
  /** Without it the count cannot be increased by the button. */
  countUpperLimit?: number;
  /** Stands on the decrease button while its next press removes the last one. */
  removeButtonImage?: ImageSourcePropType;
  onDecreaseButtonPress?: (count: number) => void;
  onIncreaseButtonPress?: (count: number) => void;
  /** Told every new count, typed ones as well. */
  onChange?: (count: number) => void;
};

/** Counts by itself, from the first count it is given. */
export function Stepper(props: StepperProps) {
  const [count, setCount] = useState(props.count ?? 0);
  return <CountedStepper {...props} count={count} onCount={setCount} />;
}

type CountedProps = StepperProps & { count: number; onCount?: (count: number) => void };

/** The same for owners who keep the count themselves. */
export function CountedStepper({ count, onCount, onChange, ...props }: CountedProps) {
  const { countLowerLimit = 0, countUpperLimit, removeButtonImage } = props;
  const change = (next: number, onPress?: (count: number) => void) => {
    onCount?.(next);
    onPress?.(next);
    onChange?.(next);
  };
  const isLast = count <= countLowerLimit + 1;
  return (
    <StepperFace
      {...props}
      count={count}
      decreaseButtonImage={(isLast && removeButtonImage) || props.decreaseButtonImage}
      isDecreaseDisabled={!canDecrease(count, countLowerLimit)}
      isIncreaseDisabled={!canIncrease(count, countUpperLimit)}
      // Buttons of an owner's own know nothing of the limits.
      onDecrease={() => canDecrease(count, countLowerLimit) && change(count - 1, props.onDecreaseButtonPress)}
      onIncrease={() =>
        (!countUpperLimit || canIncrease(count, countUpperLimit)) && change(count + 1, props.onIncreaseButtonPress)
      }
      onType={change}
    />
  );
}
