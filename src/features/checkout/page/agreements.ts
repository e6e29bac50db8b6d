import { PaymentMode } from '@/commerce/payment';
import { dropGiftCard } from '@/features/bag';
import { actionCreators, type Dispatch, getState } from '@/store';

/** Where something changes the total, what was agreed for the old one holds no longer: the saved card pays again. */
export async function removeGiftCardAndAfterpay(dispatch: Dispatch) {
  if (getState().cart.paymentMode === PaymentMode.afterPay)
    actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
  await dropGiftCard(dispatch);
}
