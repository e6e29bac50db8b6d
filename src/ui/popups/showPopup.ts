import { navigation } from '@/platform/navigation';
import { type CloseResult, contentOf, type PopupAnswer, type PopupName, type PopupProps } from './contents';

/** The message with which a cancelled popup fails. */
export const USER_CANCELLED_POPUP = 'User cancelled popup';

export type PopupOptions = {
  /** A tap beside the sheet cancels. The hardware back key always does. */
  cancelOnBackPressed?: boolean;
  /** Draws the row with the cross, the title and the right elements. */
  showCancelButton?: boolean;
  /** Drawn in that row. */
  popupTitle?: string;
  /** Read out when the popup opens, where the content draws its title itself. */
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
 * Asks the person something in a sheet over the screen. Resolves with the answer when the sheet has gone, and fails
 * with what the content failed with, or with `USER_CANCELLED_POPUP`.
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
    const passProps = { ...options, Content: contentOf(name), contentProps: props, onModalClosed };
    navigation.showModal({ component: { name: 'PopupScreen', passProps } }).catch(reject);
  });
}
