import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  Animated,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { pictures } from './pictures';

type Props = {
  title?: ReactNode;
  content?: ReactNode;
  children?: ReactNode;
  /**
   * Renders more content below the body while the section is open. Sections with this prop open and close without
   * animation.
   */
  renderContent?: () => ReactNode;
  /** The initial state: "open", or any other value for closed. */
  state?: string;
  /**
   * A change of this prop opens or closes the section. The first value is ignored, so use `state` for the initial
   * state.
   */
  isAccordionOpen?: boolean;
  disableAnimation?: boolean;
  animationDuration?: number;
  padding?: number;
  paddingHorizontal?: number;
  style?: StyleProp<ViewStyle>;
  openStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<ViewStyle>;
  openTitleStyle?: StyleProp<ViewStyle>;
  titleContainerStyle?: StyleProp<ViewStyle>;
  titleTouchStyle?: StyleProp<ViewStyle>;
  titleUnderlayColor?: string;
  contentStyle?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  analyticsFunctionOnToggle?: () => void;
} & IconProps;

type IconProps = {
  /** "arrow" or "image"; with any other value the icon is a plus or minus sign. */
  iconFormat?: string;
  arrowIconImage?: ImageSourcePropType;
  arrowIconStyle?: StyleProp<ImageStyle>;
  /** The arrow's rotation while the section is open, and while it is closed, such as "90deg". */
  arrowRange?: [open: string, closed: string];
  openIconImage?: ImageSourcePropType;
  closedIconImage?: ImageSourcePropType;
  openIconStyle?: StyleProp<ImageStyle>;
  closedIconStyle?: StyleProp<ImageStyle>;
  plusMinusStyle?: StyleProp<TextStyle>;
};

/** A closed body is still rendered, with height 0. These props also hide it from screen readers and the keyboard. */
const hiddenBodyProps: object = {
  accessibilityElementsHidden: true,
  importantForAccessibility: 'no-hide-descendants',
  inert: true,
};

export function Accordion(props: Props) {
  const { title, content, children, renderContent, state, isAccordionOpen, disableAnimation } = props;
  const { padding = 0, paddingHorizontal = 15 } = props;
  const [isOpen, setIsOpen] = useState(state === 'open');
  const [contentHeight, setContentHeight] = useState(0);
  const [shownHeight] = useState(() => new Animated.Value(0));
  const [arrowTurn] = useState(() => new Animated.Value(isOpen ? -90 : 90));
  const isAnimated = !disableAnimation && !renderContent;

  const [lastIsAccordionOpen, setLastIsAccordionOpen] = useState(isAccordionOpen);
  if (lastIsAccordionOpen !== isAccordionOpen) {
    setLastIsAccordionOpen(isAccordionOpen);
    setIsOpen(Boolean(isAccordionOpen));
  }

  const duration = props.animationDuration || 200;
  const wasOpen = useRef(isOpen);
  useEffect(() => {
    if (wasOpen.current === isOpen) return;
    wasOpen.current = isOpen;
    const toValue = isOpen ? contentHeight : 0;
    if (isAnimated) Animated.spring(shownHeight, { toValue, bounciness: 0, useNativeDriver: false }).start();
    else shownHeight.setValue(toValue);
    Animated.timing(arrowTurn, { toValue: isOpen ? -90 : 90, duration, useNativeDriver: true }).start();
  }, [isOpen, contentHeight, isAnimated, shownHeight, arrowTurn, duration]);

  // A section that starts open has its natural height until `onLayout` has measured its content.
  const isMeasured = isAnimated && (contentHeight !== 0 || state !== 'open');
  const height = isMeasured ? shownHeight : isOpen ? undefined : 0;
  return (
    <View style={[styles.section, props.style, isOpen && props.openStyle]}>
      <Pressable
        accessibilityLabel={props.accessibilityLabel}
        accessibilityRole="button"
        aria-expanded={isOpen}
        onPress={() => {
          props.analyticsFunctionOnToggle?.();
          setIsOpen(!isOpen);
        }}
        style={({ pressed }) => [
          props.titleTouchStyle ?? styles.touch,
          pressed && { backgroundColor: props.titleUnderlayColor ?? 'transparent' },
        ]}
      >
        <View style={[styles.row, { paddingHorizontal }, props.titleContainerStyle]}>
          <View style={[styles.title, props.titleStyle, isOpen && props.openTitleStyle]}>
            {typeof title === 'string' ? <Text>{title}</Text> : title}
          </View>
          <Icon {...props} isOpen={isOpen} turn={arrowTurn} />
        </View>
      </Pressable>
      <Animated.View style={[styles.body, { height }]} {...(!isOpen && hiddenBodyProps)}>
        <View
          onLayout={({ nativeEvent }) => {
            const measured = nativeEvent.layout.height + padding;
            setContentHeight(measured);
            if (isOpen) shownHeight.setValue(measured);
          }}
          style={[{ paddingHorizontal }, props.contentStyle, isMeasured && styles.outOfFlow]}
        >
          {content ?? children}
          {isOpen && renderContent?.()}
        </View>
      </Animated.View>
    </View>
  );
}

function Icon({ isOpen, turn, ...props }: IconProps & { isOpen: boolean; turn: Animated.Value }) {
  const { iconFormat, openIconImage, closedIconImage } = props;
  if (iconFormat === 'arrow') {
    const rotate = turn.interpolate({ inputRange: [-90, 90], outputRange: props.arrowRange ?? ['-90deg', '90deg'] });
    return (
      <Animated.Image
        source={props.arrowIconImage ?? pictures.arrow}
        style={[styles.arrow, props.arrowIconStyle, { transform: [{ rotate }] }]}
      />
    );
  }
  if (iconFormat === 'image' && (openIconImage || closedIconImage)) {
    const source = isOpen ? openIconImage : closedIconImage;
    const style = isOpen ? props.openIconStyle : props.closedIconStyle;
    return source ? <Image source={source} style={[styles.picture, style]} /> : null;
  }
  return <Text style={[styles.sign, props.plusMinusStyle]}>{isOpen ? '–' : '+'}</Text>;
}

const styles = StyleSheet.create({
  section: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: '#ccc' },
  touch: { minHeight: 50 },
  row: { flexGrow: 1, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  body: { overflow: 'hidden' },
  outOfFlow: { position: 'absolute', left: 0, right: 0 },
  arrow: { width: 12, height: 20 },
  picture: { width: 15, height: 15 },
  sign: { fontSize: 20, lineHeight: 20, fontWeight: 'bold' },
});
