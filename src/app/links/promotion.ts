import { containPromoCode } from '@/commerce/vouchers';
import { getShopperMessage } from '@/core/errors';
import { tr, trKeys } from '@/i18n';
import { chainActionCreators } from '@/store';
import { ToastNotification } from '@/ui/toast';
import { dispatch } from '../dispatch';

/** Applies a promotion code, and shows a message with the result. */
export async function applyPromo(code: string): Promise<void> {
  try {
    const cart = await chainActionCreators().cart.addVoucher(dispatch, { voucherId: code });
    // The shop may accept a code that does not change anything in this bag, so the app checks the bag, too.
    if (containPromoCode(code, cart)) ToastNotification(tr.string(trKeys.Bag.PROMO_APPLIED));
    else ToastNotification(tr.string(trKeys.Error.PROMO_NOT_APPLICABLE), 'negative');
  } catch (error) {
    ToastNotification(getShopperMessage(error), 'negative');
  }
}
