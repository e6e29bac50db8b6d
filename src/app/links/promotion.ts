import { containPromoCode, displacedCodes, getPromoCodes } from '@/commerce/vouchers';
import { messageOf, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { rememberPerson } from '@/core/person';
import { tr, trKeys } from '@/i18n';
import { chainActionCreators, getState } from '@/store';
import { ToastNotification } from '@/ui/toast';
import { dispatch } from '../dispatch';

const sumOfBag = () => getState().cart.data.subTotal?.value ?? 0;

/** Whoever follows a newsletter has little or nothing in the bag yet, and the shop takes no code for that. */
let waiting: { code: string; sum: number; isSamePerson: () => boolean } | undefined;

/** Tells what became of it, but not again and again that it has to wait. */
export async function applyPromo(code: string, hasWaited = false): Promise<void> {
  waiting = undefined;
  const isSamePerson = rememberPerson();
  try {
    const { addVoucher, fetchCart } = chainActionCreators().cart;
    // A link may have started the app, which has yet to read the bag then. What has waited finds no other code there.
    const before = hasWaited ? undefined : await fetchCart(dispatch).catch(ignore);
    if (!isSamePerson()) return;
    const cart = await addVoucher(dispatch, { voucherId: code });
    // The shop may take it without a word, though it changes nothing.
    if (containPromoCode(code, cart)) ToastNotification(tr.string(trKeys.Bag.PROMO_APPLIED));
    else ToastNotification(tr.string(trKeys.Error.PROMO_NOT_APPLICABLE), 'negative');
    for (const promo of displacedCodes(cart.appliedVouchers, before?.appliedVouchers))
      ToastNotification(tr.string(trKeys.Bag.PROMO_REMOVED_ONLY_ONE, { promo }));
  } catch (error) {
    if ((error as VellsException).errorType === 'CartNoLongerQualifiesForPromo') {
      waiting = { code, sum: sumOfBag(), isSamePerson };
      if (!hasWaited) ToastNotification(tr.string(trKeys.Bag.PROMO_WAITS, { promo: code }));
    } else ToastNotification(messageOf(error), 'negative');
  }
}

/** Called whenever something has changed: a fuller bag may do. A code that the shopper has chosen since stays. */
export function applyWaitingPromo(): void {
  if (!waiting || sumOfBag() <= waiting.sum) return;
  const { code, isSamePerson } = waiting;
  waiting = undefined;
  if (isSamePerson() && !getPromoCodes(getState().cart.data.appliedVouchers).length) void applyPromo(code, true);
}
