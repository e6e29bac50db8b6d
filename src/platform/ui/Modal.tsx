import { Modal as BaseModal, type ModalProps, StyleSheet, View } from 'react-native';
import { backKey } from '@/platform/events';
import { useModalBackKey } from './useModalBackKey';

/**
 * Android closes an open modal by itself. On iPhones, the gestures that go back must close it before any screen: a swipe
 * from the left edge, and the screen reader's own gesture.
 */
export function Modal({ children, ...props }: ModalProps) {
  useModalBackKey(props);
  return (
    <BaseModal {...props}>
      <View collapsable={false} style={styles.window} onAccessibilityEscape={backKey.press}>
        {children}
      </View>
    </BaseModal>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
