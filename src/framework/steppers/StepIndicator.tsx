import type { StyleProp, ViewStyle } from '@/platform/ui';
import { StyleSheet, type TextStyle, View } from '@/platform/ui';
import { Step, type StepProps } from './Step';
import { type StepEntry, StepLine, type StepLineProps } from './StepLine';

type Props = StepLineProps &
  Pick<StepProps, 'completedIcon' | 'completedIconStyle'> & {
    /** Shows circles that are connected by lines. Otherwise, each step is a box. */
    line?: boolean;
    /** Called for completed steps. Has no effect with `line`. */
    onStepPressed?: (index: number, title: string) => void;
    defaultStyle?: StyleProp<ViewStyle>;
    completedTextStyle?: StyleProp<TextStyle>;
  };

const getStepTitle = (entry: StepEntry) => (typeof entry === 'string' ? entry : `${entry.id}. ${entry.name}`);

/** Shows the steps of a process, and which of them is the current one. */
export function StepIndicator({ line, ...props }: Props) {
  const { stepTitles, currentStep, onStepPressed, completedIcon, completedIconStyle } = props;
  if (line) return <StepLine {...props} />;
  const looks = {
    completed: { style: props.completedStyle, titleStyle: props.completedTextStyle },
    current: { style: props.currentStyle, titleStyle: props.currentTextStyle },
    coming: { style: props.defaultStyle, titleStyle: props.defaultTextStyle },
  };
  return (
    <View style={[styles.boxes, props.style]}>
      {stepTitles.map(getStepTitle).map((title, at) => (
        <Step
          // biome-ignore lint/suspicious/noArrayIndexKey: the steps have no other id
          key={`step-indicator-step-${at}`}
          {...looks[at < currentStep ? 'completed' : at === currentStep ? 'current' : 'coming']}
          {...{ title, completedIcon, completedIconStyle }}
          stepNumber={at + 1}
          completed={at < currentStep}
          isCurrent={at === currentStep}
          onPress={() => onStepPressed?.(at, title)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ boxes: { flexDirection: 'row', alignSelf: 'stretch' } });
