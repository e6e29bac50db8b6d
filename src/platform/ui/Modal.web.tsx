import { useEffect, useEffectEvent } from 'react';
import { Modal as BaseModal, type ModalProps } from 'react-native';
import { backKey } from '@/platform/events';

/**
 * Lets the back key and Escape close the modal in the right sequence: what was opened last closes first. React Native's
 * own modal handles Escape separately, and only after everything else.
 */
export function Modal({ onRequestClose, visible = true, ...props }: ModalProps) {
  const close = useEffectEvent(() => onRequestClose?.({} as Parameters<NonNullable<typeof onRequestClose>>[0]));
  useEffect(() => {
    if (!visible) return;
    const sub = backKey.on(() => {
      close();
      return true;
    });
    return () => sub.remove();
  }, [visible]);
  return <BaseModal {...props} visible={visible} />;
}
