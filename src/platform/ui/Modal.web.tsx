import { useEffect, useEffectEvent } from 'react';
import { Modal as BaseModal, type ModalProps } from 'react-native';
import { back } from '@/platform/events';

/**
 * Handles the back key in the same order as the other layers of the app. The original modal handles Escape itself, and
 * only after them.
 */
export function Modal({ onRequestClose, visible = true, ...props }: ModalProps) {
  const close = useEffectEvent(() => onRequestClose?.({} as Parameters<NonNullable<typeof onRequestClose>>[0]));
  useEffect(() => {
    if (!visible) return;
    const sub = back.on(() => {
      close();
      return true;
    });
    return () => sub.remove();
  }, [visible]);
  return <BaseModal {...props} visible={visible} />;
}
