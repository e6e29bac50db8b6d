import { type ReactNode, useState } from 'react';
import {
  Animated,
  keyboardPressProps,
  type LayoutChangeEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from '@/platform/ui';
import { palette } from '../palette';

type Props = {
  /** The initial state: later changes are ignored. */
  state?: boolean;
  onPress?: (isOn: boolean) => void;
  disableAnimation?: boolean;
  accessibilityLabel?: string;
  containerActiveColor?: string;
  containerInactiveColor?: string;
  renderTogglePin?: () => ReactNode;
  wrapperStyle?: StyleProp<ViewStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  containerActiveStyle?: StyleProp<ViewStyle>;
  containerPinStyle?: StyleProp<ViewStyle>;
  containerPinActiveStyle?: StyleProp<ViewStyle>;
};

export function ToggleButton({ state = false, onPress, disableAnimation, ...props }: Props) {
  const { containerActiveColor = palette.primary, containerInactiveColor = palette.surface } = props;
  const [isSelected, setSelected] = useState(state);
  const [trackWidth, setTrackWidth] = useState(50);
  const [pinWidth, setPinWidth] = useState(32);
  const [place] = useState(() => new Animated.Value(state ? 1 : 0));

  const toggle = () => {
    const isOn = !isSelected;
    setSelected(isOn);
    onPress?.(isOn);
    if (disableAnimation) place.setValue(isOn ? 1 : 0);
    else Animated.spring(place, { toValue: isOn ? 1 : 0, bounciness: 0, useNativeDriver: false }).start();
  };
  const measured = (take: (width: number) => void) => (event: LayoutChangeEvent) =>
    take(event.nativeEvent.layout.width);

  const color = place.interpolate({ inputRange: [0, 1], outputRange: [containerInactiveColor, containerActiveColor] });
  const paddingLeft = place.interpolate({ inputRange: [0, 1], outputRange: [0, trackWidth - pinWidth] });
  return (
    <Pressable
      accessibilityLabel={props.accessibilityLabel}
      role="switch"
      aria-checked={isSelected}
      onPress={toggle}
      {...keyboardPressProps(toggle)}
      style={[styles.wrapper, props.wrapperStyle]}
    >
      <Animated.View
        onLayout={measured(setTrackWidth)}
        style={[
          styles.track,
          props.containerStyle,
          { backgroundColor: color, paddingLeft },
          isSelected && props.containerActiveStyle,
        ]}
      >
        <Animated.View
          onLayout={measured(setPinWidth)}
          style={[
            styles.pin,
            props.containerPinStyle,
            { borderColor: color },
            isSelected && props.containerPinActiveStyle,
          ]}
        >
          {props.renderTogglePin?.()}
        </Animated.View>
      </Animated.View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  wrapper: { alignSelf: 'flex-start' },
  track: { width: 50, height: 32, borderRadius: 16 },
  pin: { width: 32, height: 32, borderRadius: 16, borderWidth: 2, backgroundColor: palette.background },
});
