import { PaymentMode } from '@/commerce/payment';
import { ignore } from '@/core/ignore';
import { tr, trKeys } from '@/i18n';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';
import { ToastNotification } from '@/ui/toast';

/** Before something changes the total: what was agreed for the old one holds no longer. */
export async function dropAgreements(dispatch: Dispatch) {
  const { data, paymentMode } = getState().cart;
  if (paymentMode === PaymentMode.afterPay) actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.empty);
  if (data.additionalPaymentInfos?.length)
    await chainActionCreators()
      .giftCard.removeGiftCard(dispatch)
      .then(() => ToastNotification(tr.string(trKeys.GIFT_CARD.GIFT_CARD_REMOVED)), ignore);
}
