import { isUserCancelled } from '@/core/errors';
import { tr, trKeys } from '@/i18n';
import { alert } from '@/platform/dialogs';
import type { PopupProps } from './contents';
import type { ShownError } from './ErrorPopup';
import { type PopupOptions, showPopup } from './showPopup';

const closedByBackdropOptions: PopupOptions = { cancelOnBackPressed: true };
const closedByBackdropOrButtonOptions: PopupOptions = { ...closedByBackdropOptions, showCancelButton: true };

const showError = (error: unknown, confirmText?: string) =>
  showPopup(
    'ErrorPopup',
    { error: error as ShownError | undefined, confirmText },
    { spokenTitle: tr.string(trKeys.Error.AN_ERROR_OCCURRED) },
  ).catch(() => false);

/**
 * Resolves to true when the shopper has confirmed the message, and to false if they closed the popup with the back key.
 * If `error` only means that the shopper has cancelled something, shows nothing and resolves to true. Never rejects.
 */
export const showErrorPopup = async (error?: unknown): Promise<boolean> => isUserCancelled(error) || showError(error);

export const showInvalidBenefitErrorPopup = (error?: unknown) =>
  showError(error, tr.string(trKeys.Common.GOT_IT).toUpperCase());

/** Resolves to true if the shopper confirms. Never rejects. */
export const showConfirmPopup = (
  props: PopupProps<'ConfirmPopup'> = {},
  options = closedByBackdropOptions,
): Promise<boolean> =>
  showPopup('ConfirmPopup', props, {
    spokenTitle: props.message || tr.string(trKeys.Common.CONFIRM_CANCEL_DEFAULT),
    ...options,
  }).then(Boolean, () => false);

/**
 * Like `showConfirmPopup`, but for questions with two real choices. Resolves to true for the first button, to false for
 * the second one, and to `undefined` if the shopper closes the popup.
 */
export const showChoicePopup = (
  props: PopupProps<'ConfirmPopup'>,
  options?: PopupOptions,
): Promise<boolean | undefined> =>
  showPopup('ConfirmPopup', props, { spokenTitle: props.message, ...options }).catch(() => undefined);

/**
 * Resolves to `undefined` if the shopper presses the main button or the close button, and to false if the popup is
 * closed in another way. Never rejects.
 */
export const showBottomOverlay = (props: PopupProps<'BottomOverlay'>, options = closedByBackdropOptions) =>
  showPopup('BottomOverlay', props, { spokenTitle: props.title, ...options }).catch(() => false as const);

export const showQtySelectPopup = (currentQty?: number, maxQty?: number, minQty = 1, renderUpdateCTA = true) =>
  showPopup(
    'QtySelectPopup',
    { currentQty, maxQty, minQty, renderUpdateCTA },
    { ...closedByBackdropOrButtonOptions, spokenTitle: tr.string(trKeys.Common.QTY) },
  );

export const showCheckoutPopup = (
  props: Pick<PopupProps<'CheckoutPopupContainer'>, 'componentId' | 'navTransitionType'>,
  setGWP?: () => void,
  onCheckoutPopupClose?: () => unknown,
) => showPopup('CheckoutPopupContainer', { ...props, setGWP, onCheckoutPopupClose }, closedByBackdropOrButtonOptions);

export const showAddToBagPopup = (props: PopupProps<'AddToBagBottomSheet'>) =>
  showPopup('AddToBagBottomSheet', props, {
    ...closedByBackdropOptions,
    spokenTitle: tr.string(trKeys.ProductDisplay.ADD_TO_BAG),
  });

export const showOpenWebPopup = (props: PopupProps<'OpenWebPopup'>) =>
  showPopup('OpenWebPopup', props, {
    showCancelButton: true,
    popupTitle: tr.string(trKeys.Bag.TRANSACTION_NOT_COMPLETE),
  });

export const showOrderCancelPopup = (props: PopupProps<'OrderCancelPopup'>) =>
  showPopup('OrderCancelPopup', props, { showCancelButton: true, spokenTitle: tr.string(trKeys.Order.CANCEL_ORDER) });

/** Resolves when the popup has closed, even after an error. `setPaypalError` gets the error. */
export const showPaypalExpressPopup = (setPaypalError: (error: unknown) => void): Promise<void> =>
  showPopup(
    'PaypalExpressPopup',
    { setPaypalError },
    { ...closedByBackdropOrButtonOptions, spokenTitle: tr.string(trKeys.Checkout.PAYPAL) },
  ).catch(() => undefined);

export const showScanToLearnPopup = () =>
  showPopup(
    'ScanToLearnPopup',
    {},
    { ...closedByBackdropOptions, spokenTitle: tr.string(trKeys.ScanToLearn.SCAN_TO_LEARN_POP_UP_TITLE) },
  );

export const showScanToLearnErrorPopup = () =>
  showPopup(
    'ScanToLearnErrorPopup',
    {},
    { ...closedByBackdropOptions, spokenTitle: tr.string(trKeys.ScanToLearn.BARCODE_NOT_RECOGNIZED) },
  );

type AlertContent = {
  title: string;
  message?: string;
  cancelText: string;
  onCancel?: () => void;
  confirmText: string;
  onConfirm?: () => void;
};

/** Opens the phone's native dialog. The answer comes through the callbacks, not through the promise. */
export async function showConfirmationAlert({ title, message, ...answers }: AlertContent): Promise<void> {
  alert(title, message, [
    { text: answers.cancelText, onPress: answers.onCancel },
    { text: answers.confirmText, onPress: answers.onConfirm },
  ]);
}
