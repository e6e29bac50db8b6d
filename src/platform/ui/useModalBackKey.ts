import { useEffect, useEffectEvent } from 'react';
import type { ModalProps } from 'react-native';
import { backKey } from '@/platform/events';

/** Lets the back key close the modal in the right sequence: what was opened last closes first. */
export function useModalBackKey({ onRequestClose, visible = true }: ModalProps) {
  const close = useEffectEvent(() => onRequestClose?.({} as Parameters<NonNullable<typeof onRequestClose>>[0]));
  useEffect(() => {
    if (!visible) return;
    const sub = backKey.on(() => {
      close();
      return true;
    });
    return () => sub.remove();
  }, [visible]);
}
