import { PaymentMode } from '@/commerce/payment';
import { dropGiftCard } from '@/features/bag';
import { actionCreators, type Dispatch, getState } from '@/store';

/**
 * Call it when the total changes, because a gift card and an Afterpay loan only apply to the old total. If one of them
 * was the payment method, the saved card is selected again.
 */
export async function removeGiftCardAndAfterpay(dispatch: Dispatch) {
  if (getState().cart.paymentMode === PaymentMode.afterPay)
    actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
  await dropGiftCard(dispatch);
}
