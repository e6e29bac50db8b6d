import { cloneElement, type ReactElement, type ReactNode, useState } from 'react';
import {
  type LayoutRectangle,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewInstance,
} from 'react-native';
import { Modal } from './Modal';

export enum PopoverPlacement {
  BOTTOM = 'bottom',
}

type Anchor = ReactElement<{ onPress?: (...args: unknown[]) => void }>;

const margin = 16;
const arrowSize = 12;

/**
 * Shows the element `from`. A press on it calls its own `onPress` and opens a bubble below it, or above it if there is
 * no room below.
 */
export function Popover({ from, children }: { placement?: PopoverPlacement; from: Anchor; children: ReactNode }) {
  const [anchor, setAnchor] = useState<ViewInstance | null>(null);
  const window = useWindowDimensions();
  const [isOpen, setIsOpen] = useState(false);
  // The position is not reset when the bubble closes, because iPhones still draw the bubble while it fades out.
  const [place, setPlace] = useState<LayoutRectangle>();
  const [bubble, setBubble] = useState<LayoutRectangle>();
  const close = () => setIsOpen(false);
  const open = (...args: unknown[]) => {
    from.props.onPress?.(...args);
    anchor?.measureInWindow((x, y, width, height) => {
      setPlace({ x, y, width, height });
      setIsOpen(true);
    });
  };

  const centre = place ? place.x + place.width / 2 : 0;
  const { width = 0, height = 0 } = bubble ?? {};
  const below = place ? place.y + place.height + arrowSize : 0;
  const above = place ? place.y - arrowSize - height : 0;
  const isBelow = below + height <= window.height - margin || above < margin;
  const top = isBelow ? below : above;
  const left = Math.max(margin, Math.min(centre - width / 2, window.width - margin - width));
  return (
    <View ref={setAnchor} collapsable={false} style={styles.anchor}>
      {cloneElement(from, { onPress: open })}
      <Modal visible={isOpen} transparent animationType="fade" onRequestClose={close}>
        <Pressable style={StyleSheet.absoluteFill} onPress={close} accessible={false} focusable={false} />
        <View
          style={[styles.arrow, { left: centre - arrowSize / 2, top: (isBelow ? top : top + height) - arrowSize / 2 }]}
        />
        <View
          onLayout={({ nativeEvent }) => setBubble(nativeEvent.layout)}
          style={[styles.bubble, { left, top, maxWidth: window.width - 2 * margin }]}
        >
          {children}
        </View>
      </Modal>
    </View>
  );
}

const shadowStyle = { boxShadow: '0 2px 12px rgba(0, 0, 0, 0.25)' };
const styles = StyleSheet.create({
  anchor: { alignSelf: 'flex-start' },
  arrow: {
    position: 'absolute',
    width: arrowSize,
    height: arrowSize,
    backgroundColor: '#FFFFFF',
    transform: [{ rotate: '45deg' }],
    ...shadowStyle,
  },
  bubble: { position: 'absolute', backgroundColor: '#FFFFFF', borderRadius: 8, ...shadowStyle },
});
