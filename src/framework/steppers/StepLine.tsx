import { Fragment, type ReactNode } from 'react';
import { translationKeys, useTr } from '@/i18n';
import {
  Image,
  type StyleProp,
  StyleSheet,
  selectedProps,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { palette } from '../palette';
import { pictures } from '../pictures';

export type StepEntry = string | { id: string | number; name: string };
type RenderMarker = (entry: StepEntry) => ReactNode;

export type StepLineProps = {
  stepTitles: StepEntry[];
  currentStep: number;
  style?: StyleProp<ViewStyle>;
  defaultTextStyle?: StyleProp<TextStyle>;
  currentStyle?: StyleProp<ViewStyle>;
  currentTextStyle?: StyleProp<TextStyle>;
  completedStyle?: StyleProp<ViewStyle>;
  incompleteStyle?: StyleProp<ViewStyle>;
  renderComplete?: RenderMarker;
  renderActive?: RenderMarker;
  renderIncomplete?: RenderMarker;
};

/** Shows markers connected by lines, with the name of each step below its marker. */
export function StepLine({ stepTitles, currentStep, ...props }: StepLineProps) {
  return (
    <View style={[styles.steps, props.style]}>
      <View style={styles.row}>
        {stepTitles.map((entry, at) => {
          const isCurrent = at === currentStep;
          const name = typeof entry === 'string' ? entry : entry.name;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: the steps have no other id
            <Fragment key={at}>
              {at > 0 && <View style={styles.line} />}
              <View>
                <Marker {...props} entry={entry} position={at - currentStep} />
                <Text
                  {...(isCurrent && selectedProps(true))}
                  style={[
                    styles.title,
                    props.defaultTextStyle,
                    isCurrent && styles.currentTitle,
                    isCurrent && props.currentTextStyle,
                  ]}
                >
                  {name}
                </Text>
              </View>
            </Fragment>
          );
        })}
      </View>
    </View>
  );
}

type MarkerProps = Omit<StepLineProps, 'stepTitles' | 'currentStep'> & { entry: StepEntry; position: number };

/** `position` is relative to the current step: it is negative for completed steps. */
function Marker({ entry, position, ...props }: MarkerProps) {
  const tr = useTr();
  if (position < 0)
    return (
      props.renderComplete?.(entry) ?? (
        <View style={[styles.circle, styles.completed, props.completedStyle]}>
          <Image
            accessibilityLabel={tr.string(translationKeys.keel.step.announcements.stepCompleted)}
            resizeMode="contain"
            source={pictures.check}
            style={styles.check}
          />
        </View>
      )
    );
  if (position === 0)
    return (
      props.renderActive?.(entry) ?? (
        <View style={[styles.circle, styles.current, props.currentStyle]}>
          <Text numberOfLines={1} style={styles.number}>
            {typeof entry === 'string' ? entry : entry.id}
          </Text>
        </View>
      )
    );
  return (
    props.renderIncomplete?.(entry) ?? (
      <View style={styles.dotRow}>
        <View style={[styles.dot, props.incompleteStyle]} />
      </View>
    )
  );
}

const titleWidth = 96;
const styles = StyleSheet.create({
  steps: { flex: 1, paddingHorizontal: 40, paddingBottom: 45, paddingTop: 10 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  line: { flex: 1, height: 1, backgroundColor: palette.secondary },
  circle: { width: 30, height: 30, borderRadius: 15, alignItems: 'center', justifyContent: 'center' },
  completed: { borderWidth: 1, borderColor: palette.primary, backgroundColor: palette.background },
  check: { width: 16, height: 16 },
  current: { backgroundColor: palette.secondary },
  number: { fontSize: 15, fontWeight: 'bold', letterSpacing: 0.5, color: palette.onPrimary },
  dotRow: { height: 30, flexDirection: 'row', alignItems: 'center' },
  dot: { width: 11, height: 11, borderRadius: 5.5, backgroundColor: palette.secondary },
  /** Centred below the marker, even if the marker is narrower than the text. */
  title: {
    position: 'absolute',
    top: '100%',
    left: '50%',
    width: titleWidth,
    marginLeft: -titleWidth / 2,
    marginTop: 4,
    textAlign: 'center',
    fontSize: 13,
    fontWeight: '400',
    letterSpacing: 0.5,
    color: palette.secondary,
  },
  currentTitle: { fontWeight: '600' },
});
