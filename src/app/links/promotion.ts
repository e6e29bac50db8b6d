import { containPromoCode, displacedCodes } from '@/commerce/vouchers';
import { messageOf } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { rememberPerson } from '@/core/person';
import { tr, trKeys } from '@/i18n';
import { chainActionCreators } from '@/store';
import { ToastNotification } from '@/ui/toast';
import { dispatch } from '../dispatch';

/** Tells what became of it. */
export async function applyPromo(code: string): Promise<void> {
  const isSamePerson = rememberPerson();
  try {
    const { addVoucher, fetchCart } = chainActionCreators().cart;
    // A link may have started the app, which has yet to read the bag then.
    const before = await fetchCart(dispatch).catch(ignore);
    if (!isSamePerson()) return;
    const cart = await addVoucher(dispatch, { voucherId: code });
    // The shop may take it without a word, though it changes nothing.
    if (containPromoCode(code, cart)) ToastNotification(tr.string(trKeys.Bag.PROMO_APPLIED));
    else ToastNotification(tr.string(trKeys.Error.PROMO_NOT_APPLICABLE), 'negative');
    for (const promo of displacedCodes(cart.appliedVouchers, before?.appliedVouchers))
      ToastNotification(tr.string(trKeys.Bag.PROMO_REMOVED_ONLY_ONE, { promo }));
  } catch (error) {
    ToastNotification(messageOf(error), 'negative');
  }
}
