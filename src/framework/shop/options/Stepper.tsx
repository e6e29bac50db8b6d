import { useState } from 'react';
import type { ImageSourcePropType } from '@/platform/ui';
import { canDecrease, canIncrease } from './counting';
import { type StepperLook, StepperView } from './StepperView';

export type StepperProps = StepperLook & {
  /** Only the initial count: later changes are ignored. */
  count?: number;
  countLowerLimit?: number;
  /** If missing, the increase button is disabled. */
  countUpperLimit?: number;
  /** Shown on the decrease button if the next press removes the last item. */
  removeButtonImage?: ImageSourcePropType;
  onDecreaseButtonPress?: (count: number) => void;
  onIncreaseButtonPress?: (count: number) => void;
  /** Called with every new count, including typed ones. */
  onChange?: (count: number) => void;
};

/** Two buttons that decrease and increase a count. The component keeps the count in its own state. */
export function Stepper(props: StepperProps) {
  const [count, setCount] = useState(props.count ?? 0);
  return <ControlledStepper {...props} count={count} onCount={setCount} />;
}

type ControlledStepperProps = StepperProps & { count: number; onCount?: (count: number) => void };

/** Like `Stepper`, but the caller keeps the count. */
export function ControlledStepper({ count, onCount, onChange, ...props }: ControlledStepperProps) {
  const { countLowerLimit = 0, countUpperLimit, removeButtonImage } = props;
  const change = (next: number, onPress?: (count: number) => void) => {
    onCount?.(next);
    onPress?.(next);
    onChange?.(next);
  };
  const isLast = count <= countLowerLimit + 1;
  return (
    <StepperView
      {...props}
      count={count}
      decreaseButtonImage={(isLast && removeButtonImage) || props.decreaseButtonImage}
      isDecreaseDisabled={!canDecrease(count, countLowerLimit)}
      isIncreaseDisabled={!canIncrease(count, countUpperLimit)}
      // The limits are checked again here, because custom buttons do not know them.
      onDecrease={() => canDecrease(count, countLowerLimit) && change(count - 1, props.onDecreaseButtonPress)}
      onIncrease={() =>
        (!countUpperLimit || canIncrease(count, countUpperLimit)) && change(count + 1, props.onIncreaseButtonPress)
      }
      onType={change}
    />
  );
}
