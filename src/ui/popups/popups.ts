import { isUserCancelled } from '@/core/errors';
import { tr, trKeys } from '@/i18n';
import { alert } from '@/platform/dialogs';
import type { PopupProps } from './contents';
import type { ShownError } from './ErrorPopup';
import { type PopupOptions, showPopup } from './showPopup';

const byBackdrop: PopupOptions = { cancelOnBackPressed: true };
const byBackdropOrCross: PopupOptions = { ...byBackdrop, showCancelButton: true };

const showError = (error: unknown, confirmText?: string) =>
  showPopup(
    'ErrorPopup',
    { error: error as ShownError | undefined, confirmText },
    { spokenTitle: tr.string(trKeys.Error.AN_ERROR_OCCURRED) },
  ).catch(() => false);

/** False when the back key has closed it; never fails, as there is nothing to tell of a failure to tell. */
export const showErrorPopup = async (error?: unknown): Promise<boolean> => isUserCancelled(error) || showError(error);

export const showInvalidBenefitErrorPopup = (error?: unknown) =>
  showError(error, tr.string(trKeys.Common.GOT_IT).toUpperCase());

/** True when the person confirms; never fails. */
export const showConfirmPopup = (props: PopupProps<'ConfirmPopup'> = {}, options = byBackdrop): Promise<boolean> =>
  showPopup('ConfirmPopup', props, {
    spokenTitle: props.message || tr.string(trKeys.Common.CONFIRM_CANCEL_DEFAULT),
    ...options,
  }).then(Boolean, () => false);

/** The same where both answers count: nothing when the person closes it. */
export const showChoicePopup = (props: PopupProps<'ConfirmPopup'>): Promise<boolean | undefined> =>
  showPopup('ConfirmPopup', props, { spokenTitle: props.message }).catch(() => undefined);

/** False when it was cancelled; never fails. */
export const showBottomOverlay = (props: PopupProps<'BottomOverlay'>, options = byBackdrop) =>
  showPopup('BottomOverlay', props, { spokenTitle: props.title, ...options }).catch(() => false as const);

export const showQtySelectPopup = (currentQty?: number, maxQty?: number, minQty = 1, renderUpdateCTA = true) =>
  showPopup(
    'QtySelectPopup',
    { currentQty, maxQty, minQty, renderUpdateCTA },
    { ...byBackdropOrCross, spokenTitle: tr.string(trKeys.Common.QTY) },
  );

export const showCheckoutPopup = (
  props: Pick<PopupProps<'CheckoutPopupContainer'>, 'componentId' | 'navTransitionType'>,
  setGWP?: () => void,
  onCheckoutPopupClose?: () => unknown,
) => showPopup('CheckoutPopupContainer', { ...props, setGWP, onCheckoutPopupClose }, byBackdropOrCross);

export const showAddToBagPopup = (props: PopupProps<'AddToBagBottomSheet'>) =>
  showPopup('AddToBagBottomSheet', props, {
    ...byBackdrop,
    spokenTitle: tr.string(trKeys.ProductDisplay.ADD_TO_BAG),
  });

export const showOpenWebPopup = (props: PopupProps<'OpenWebPopup'>) =>
  showPopup('OpenWebPopup', props, {
    showCancelButton: true,
    popupTitle: tr.string(trKeys.Bag.TRANSACTION_NOT_COMPLETE),
  });

export const showOrderCancelPopup = (props: PopupProps<'OrderCancelPopup'>) =>
  showPopup('OrderCancelPopup', props, { showCancelButton: true, spokenTitle: tr.string(trKeys.Order.CANCEL_ORDER) });

/** Over in every case: what went wrong is told by the callback. */
export const showPaypalExpressPopup = (setPaypalError: (error: unknown) => void): Promise<void> =>
  showPopup('PaypalExpressPopup', { setPaypalError }, byBackdropOrCross).catch(() => undefined);

export const showScanToLearnPopup = () =>
  showPopup(
    'ScanToLearnPopup',
    {},
    { ...byBackdrop, spokenTitle: tr.string(trKeys.ScanToLearn.SCAN_TO_LEARN_POP_UP_TITLE) },
  );

export const showScanToLearnErrorPopup = () =>
  showPopup(
    'ScanToLearnErrorPopup',
    {},
    { ...byBackdrop, spokenTitle: tr.string(trKeys.ScanToLearn.BARCODE_NOT_RECOGNIZED) },
  );

type Question = {
  title: string;
  message?: string;
  cancelText: string;
  onCancel?: () => void;
  confirmText: string;
  onConfirm?: () => void;
};

/** The phone's own dialog. It answers through the callbacks, not through the promise. */
export async function showConfirmationAlert({ title, message, ...answers }: Question): Promise<void> {
  alert(title, message, [
    { text: answers.cancelText, onPress: answers.onCancel },
    { text: answers.confirmText, onPress: answers.onConfirm },
  ]);
}
