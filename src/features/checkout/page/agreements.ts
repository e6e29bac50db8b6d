import { PaymentMode } from '@/commerce/payment';
import { dropGiftCard } from '@/features/bag';
import { actionCreators, type Dispatch, getState } from '@/store';

/** Before something changes the total: what was agreed for the old one holds no longer. */
export async function dropAgreements(dispatch: Dispatch) {
  if (getState().cart.paymentMode === PaymentMode.afterPay)
    actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.empty);
  await dropGiftCard(dispatch);
}
