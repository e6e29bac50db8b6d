import { type ReactNode, useEffect, useState } from 'react';
import { device } from '@/platform/device';
import { type AccessibilityRole, Animated, Modal, Pressable, StyleSheet, type ViewStyle } from '@/platform/ui';

export enum ModalHalfScreenPosition {
  Top = 'top',
  Center = 'center',
  Bottom = 'bottom',
}

export type ModalHalfScreenProps = {
  visible?: boolean;
  /** The sheet does not close by itself: the caller must set `visible` to false. */
  onRequestClose?: () => void;
  /** Defaults to half the height of the window. Rotating the phone resets it to this default. */
  height?: number;
  position?: ModalHalfScreenPosition;
  children?: ReactNode;
  accessibilityLabel?: string;
  backgroundAccessibilityLabel?: string;
  /**
   * The backdrop's role for screen readers: `backgroundAccessibilityComponentType` on Android, and
   * `backgroundAccessibilityTraits` on iOS and in browsers.
   */
  backgroundAccessibilityTraits?: AccessibilityRole;
  backgroundAccessibilityComponentType?: AccessibilityRole;
};

const closingDuration = 100;

/** A sheet that covers a part of the screen and dims the rest. */
export function ModalHalfScreen({
  visible = false,
  onRequestClose,
  height: requestedHeight,
  position,
  ...props
}: ModalHalfScreenProps) {
  const { backgroundAccessibilityTraits = 'button', backgroundAccessibilityComponentType = 'button' } = props;
  const [isShown, setShown] = useState(visible);
  const [contentOffset] = useState(() => new Animated.Value(0));
  const [lastRequestedHeight, setLastRequestedHeight] = useState(requestedHeight);
  const [height, setHeight] = useState(() => requestedHeight || device.window().height / 2);
  const [statusBarHeight, setStatusBarHeight] = useState(0);

  if (visible && !isShown) setShown(true);
  if (requestedHeight !== lastRequestedHeight) {
    setLastRequestedHeight(requestedHeight);
    if (requestedHeight) setHeight(requestedHeight);
  }

  useEffect(() => {
    Animated.spring(contentOffset, { toValue: visible ? 1 : 0, bounciness: 0, useNativeDriver: false }).start();
    if (visible) return;
    const timer = setTimeout(() => setShown(false), closingDuration);
    return () => clearTimeout(timer);
  }, [visible, contentOffset]);

  useEffect(() => {
    device.statusBarHeight().then(setStatusBarHeight, (error: unknown) => console.warn('No status bar height', error));
    const sub = device.onWindowChange((window) => setHeight(window.height / 2));
    return () => sub.remove();
  }, []);

  const { place, range } = getSheetPosition(position, height, statusBarHeight);
  const translateY = contentOffset.interpolate({ inputRange: [0, 1], outputRange: range });
  return (
    <Modal
      visible={isShown}
      aria-label={props.accessibilityLabel}
      transparent
      animationType="fade"
      onRequestClose={onRequestClose}
    >
      <Pressable
        accessibilityLabel={props.backgroundAccessibilityLabel ?? 'Close the modal!'}
        accessibilityRole={
          device.os === 'android' ? backgroundAccessibilityComponentType : backgroundAccessibilityTraits
        }
        onPress={onRequestClose}
        style={styles.backdrop}
      />
      <Animated.View style={[styles.sheet, { height }, place, { transform: [{ translateY }] }]}>
        {props.children}
      </Animated.View>
    </Modal>
  );
}

/** Returns the position of the sheet, and its vertical offsets while hidden and while shown. */
export function getSheetPosition(
  position: ModalHalfScreenPosition | undefined,
  height: number,
  statusBarHeight: number,
): { place: ViewStyle; range: [hidden: number, shown: number] } {
  if (position === ModalHalfScreenPosition.Top) return { place: { top: statusBarHeight }, range: [-height, 0] };
  if (position === ModalHalfScreenPosition.Center) return { place: { top: height / 2 }, range: [-height, 0] };
  return { place: { bottom: -height }, range: [0, -height] };
}

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0,0,0,0.5)' },
  sheet: { position: 'absolute', width: '100%', backgroundColor: 'white' },
});
