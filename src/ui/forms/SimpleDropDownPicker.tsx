import { type Ref, useEffect, useState } from 'react';
import { SvgRes } from '@/design/resources';
import { fontFamily, palette } from '@/design/theme';
import { backKey } from '@/platform/events';
import {
  type HostInstance,
  Modal,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import type { Choice, PickerMode } from './CustomPicker';

type Props<Item> = Choice<Item> & {
  mode?: PickerMode;
  accessibilityLabel?: string;
  simpleDropDownPickerStyle?: StyleProp<ViewStyle>;
  /** The side of the field on which the list opens. */
  simpleDropDownDirection?: 'TOP' | 'BOTTOM';
  automationId?: string;
  /** Refers to the button that opens the list. */
  ref?: Ref<HostInstance>;
  onOpen?(): void;
};

/** A drop-down list. If `mode` is "dropdown", it opens next to its button, and otherwise in a dialog. */
export function SimpleDropDownPicker<Item>({
  items,
  selectedItem,
  keyExtractor,
  labelExtractor,
  valueExtractor,
  onItemChange,
  mode,
  accessibilityLabel,
  simpleDropDownPickerStyle,
  simpleDropDownDirection = 'BOTTOM',
  automationId,
  ref,
  onOpen,
}: Props<Item>) {
  const [isOpen, setIsOpen] = useState(false);
  const isAttached = mode === 'dropdown';
  useEffect(() => {
    if (!isOpen || !isAttached) return;
    const sub = backKey.on(() => {
      setIsOpen(false);
      return true;
    });
    return () => sub.remove();
  }, [isOpen, isAttached]);

  const selection = selectedItem || undefined;
  const list = (
    <ScrollView nestedScrollEnabled style={isAttached ? styles.attached : styles.window}>
      {items.map((item, position) => (
        <Touchable
          key={keyExtractor(item)}
          role="option"
          aria-selected={selection !== undefined && valueExtractor(item) === valueExtractor(selection)}
          style={styles.line}
          onPress={() => {
            setIsOpen(false);
            onItemChange(item, position);
          }}
        >
          <Text style={styles.text}>{labelExtractor(item)}</Text>
        </Touchable>
      ))}
    </ScrollView>
  );
  const opensUp = simpleDropDownDirection === 'TOP';
  return (
    <View style={simpleDropDownPickerStyle}>
      {isOpen && isAttached && opensUp && list}
      <Touchable
        ref={ref}
        role="combobox"
        aria-expanded={isOpen}
        aria-label={accessibilityLabel}
        testID={automationId}
        style={[styles.line, styles.box]}
        onPress={() => {
          if (!isOpen) onOpen?.();
          setIsOpen(!isOpen);
        }}
      >
        <Text style={styles.text}>{selection === undefined ? '' : labelExtractor(selection)}</Text>
        <SvgRes.BottomArrow aria-hidden accessible={false} />
      </Touchable>
      {isOpen && isAttached && !opensUp && list}
      {!isAttached && (
        <Modal
          aria-label={accessibilityLabel}
          transparent
          visible={isOpen}
          animationType="fade"
          onRequestClose={() => setIsOpen(false)}
        >
          <View style={styles.room}>{list}</View>
        </Modal>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  box: { borderWidth: 1, borderColor: palette.white, borderBottomColor: palette.black },
  text: { fontFamily: fontFamily.arial, fontSize: 16, color: palette.black, flexShrink: 1 },
  attached: { maxHeight: 220, paddingHorizontal: 12, backgroundColor: palette.white },
  room: { flex: 1, justifyContent: 'center', paddingHorizontal: 20 },
  window: {
    flexGrow: 0,
    maxHeight: '60%',
    paddingHorizontal: 20,
    backgroundColor: palette.white,
    borderWidth: 1,
    borderColor: palette.black,
  },
});
