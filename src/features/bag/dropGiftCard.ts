import { PaymentMode } from '@/commerce/payment';
import { ignore } from '@/core/ignore';
import { tr, trKeys } from '@/i18n';
import { actionCreators, type Dispatch, getState, vkaFlows } from '@/store';
import { ToastNotification } from '@/ui/toast';

/**
 * Removes the applied gift card and tells the shopper. Call it when the total changes, because the card was applied to
 * the old total.
 */
export async function dropGiftCard(dispatch: Dispatch) {
  if (!getState().cart.data.additionalPaymentInfos?.length) return;
  const isRemoved = await vkaFlows.giftCard.removeGiftCard(dispatch).then(() => true, ignore);
  if (!isRemoved) return;
  ToastNotification(tr.string(trKeys.GIFT_CARD.GIFT_CARD_REMOVED));
  // If the gift card was the payment method, the saved credit card pays again.
  if (getState().cart.paymentMode === PaymentMode.giftcard)
    actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
}
