import { tr, translationKeys } from '@/i18n';
import { alert } from '@/platform/dialogs';

type Options = {
  title?: string;
  text?: string;
  confirmButtonText?: string;
  cancelButtonText?: string;
  showCancelButton?: boolean;
  onConfirm?: () => void;
  onCancel?: () => void;
};

export const Alert = {
  /** If `options` is a string, it is the title of a dialog with the system's default button. */
  alert(options: string | Options): void {
    if (typeof options === 'string') {
      alert(options);
      return;
    }
    const { title = '', text, confirmButtonText, cancelButtonText, showCancelButton, onConfirm, onCancel } = options;
    const { cancel, ok } = translationKeys.keel.alertDefaults;
    alert(title, text, [
      ...(showCancelButton
        ? [{ text: cancelButtonText ?? tr.string(cancel), style: 'cancel' as const, onPress: () => onCancel?.() }]
        : []),
      { text: confirmButtonText ?? tr.string(ok), onPress: () => onConfirm?.() },
    ]);
  },
};
