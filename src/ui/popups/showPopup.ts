import { navigation } from '@/platform/navigation';
import { type CloseResult, loadPopupContent, type PopupAnswer, type PopupName, type PopupProps } from './contents';

/** Message of the error with which a cancelled popup rejects. */
export const USER_CANCELLED_POPUP = 'User cancelled popup';

export type PopupOptions = {
  /** Lets a tap beside the popup cancel it. The phone's back key cancels every popup, even without this option. */
  cancelOnBackPressed?: boolean;
  /** Shows a row with a close button, `popupTitle` and `rightElements`. */
  showCancelButton?: boolean;
  /** Shown only together with `showCancelButton`. */
  popupTitle?: string;
  /** Screen readers announce it when the popup opens. Set it for popups without `popupTitle`. */
  spokenTitle?: string;
  rightElements?: { key: string; text: string; automationId?: string; onPress: () => void }[];
  cancelNeedConfirm?: boolean;
  cancelConfirmMessage?: string;
};

type Arguments<Name extends PopupName> =
  Partial<PopupProps<Name>> extends PopupProps<Name>
    ? [props?: PopupProps<Name>, options?: PopupOptions]
    : [props: PopupProps<Name>, options?: PopupOptions];

/**
 * Opens a popup over the screen. Resolves to the popup's result after the popup has closed. Rejects with the error of
 * the content, or with `USER_CANCELLED_POPUP`.
 */
export function showPopup<Name extends PopupName>(
  name: Name,
  ...[props, options]: Arguments<Name>
): Promise<PopupAnswer<Name>> {
  return new Promise((resolve, reject) => {
    const onModalClosed = (result: CloseResult) => {
      if (result.completed) resolve(result.value as PopupAnswer<Name>);
      else reject(result.error ?? new Error(USER_CANCELLED_POPUP));
    };
    const passProps = { ...options, Content: loadPopupContent(name), contentProps: props, onModalClosed };
    navigation.showModal({ component: { name: 'PopupScreen', passProps } }).catch(reject);
  });
}
