import { type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import {
  Modal,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { type Option, SelectorList, type SelectorListLooks } from './SelectorList';

type Props<Value> = SelectorListLooks & {
  ref?: Ref<{ openModal(): void; closeModal(): void }>;
  items: Option<Value>[];
  /** A new selection is shown only after the caller has changed this prop. */
  selectedValue?: Value;
  onValueChange?: (value: Value) => void;
  title?: string;
  titleAccessibilityLabel?: string;
  placeholder?: string;
  renderDropdownArrow?: () => ReactNode;
  renderCloseButton?: (close: () => void) => ReactNode;
  style?: StyleProp<ViewStyle>;
  selectButtonStyle?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  placeholderStyle?: StyleProp<TextStyle>;
  modalHeaderStyle?: StyleProp<ViewStyle>;
  modalHeaderTextStyle?: StyleProp<TextStyle>;
};

/** Shows the selected option. Pressing it opens a list of all options. */
export function Selector<Value extends string | number>({
  ref,
  items,
  selectedValue,
  onValueChange,
  ...props
}: Props<Value>) {
  const tr = useTr();
  const { select, close: closeText } = translationKeys.keel.selector;
  const [isOpen, setOpen] = useState(false);
  const openModal = () => setOpen(true);
  const close = () => setOpen(false);
  useImperativeHandle(ref, () => ({ openModal, closeModal: close }));
  const chooseItem = (value: Value) => () => {
    close();
    onValueChange?.(value);
  };

  const label = items.find(({ value }) => value === selectedValue)?.label;
  const title = props.title ?? tr.string(select);
  return (
    <View style={props.style}>
      <TouchableOpacity
        accessibilityRole="button"
        hitSlop={5}
        onPress={openModal}
        style={[styles.box, props.selectButtonStyle]}
      >
        {label || !props.placeholder ? (
          <Text numberOfLines={1} style={[styles.label, props.labelStyle]}>
            {label || props.title || items[0]?.label}
          </Text>
        ) : (
          <Text numberOfLines={1} style={[styles.placeholder, props.placeholderStyle]}>
            {props.placeholder}
          </Text>
        )}
        {props.renderDropdownArrow ? props.renderDropdownArrow() : <View style={styles.arrow} />}
      </TouchableOpacity>
      <Modal visible={isOpen} aria-label={title} transparent animationType="fade" onRequestClose={close}>
        <View style={styles.backdrop}>
          <View style={[styles.header, props.modalHeaderStyle]}>
            <Text
              role="heading"
              accessibilityLabel={props.titleAccessibilityLabel ?? title}
              style={[styles.headerText, props.modalHeaderTextStyle]}
            >
              {title}
            </Text>
            {props.renderCloseButton ? (
              props.renderCloseButton(close)
            ) : (
              <TouchableOpacity
                accessibilityLabel={tr.string(closeText)}
                accessibilityRole="button"
                hitSlop={5}
                onPress={close}
                style={styles.close}
              >
                <Text style={styles.closeText}>×</Text>
              </TouchableOpacity>
            )}
          </View>
          <SelectorList {...props} items={items} selectedValue={selectedValue} onSelectChange={chooseItem} />
        </View>
      </Modal>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 35,
    paddingHorizontal: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'black',
  },
  label: { flexShrink: 1, minWidth: 30 },
  placeholder: { flexShrink: 1, color: '#ccc', fontSize: 13 },
  arrow: {
    width: 15,
    height: 15,
    top: -4,
    marginLeft: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderLeftWidth: StyleSheet.hairlineWidth,
    borderColor: 'black',
    transform: [{ rotate: '-135deg' }],
  },
  backdrop: { flex: 1, justifyContent: 'center', paddingHorizontal: 40, backgroundColor: 'rgba(0,0,0,0.36)' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: '#eeeeee',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: '#CDCDCD',
  },
  headerText: { flexShrink: 1, padding: 10, fontWeight: '600' },
  close: { width: 35, height: 35, alignItems: 'center', justifyContent: 'center' },
  closeText: { fontSize: 30, lineHeight: 30 },
});
