import { Modal as BaseModal, type ModalProps } from 'react-native';
import { useModalBackKey } from './useModalBackKey';

/** Does not pass on `onRequestClose`: React Native's own modal handles Escape separately, after everything else. */
export function Modal({ onRequestClose, ...props }: ModalProps) {
  useModalBackKey({ ...props, onRequestClose });
  return <BaseModal {...props} />;
}
