import { containPromoCode } from '@/commerce/vouchers';
import { messageOf, type VellsException } from '@/core/errors';
import { rememberPerson } from '@/core/person';
import { tr, trKeys } from '@/i18n';
import { chainActionCreators, getState } from '@/store';
import { ToastNotification } from '@/ui/toast';
import { dispatch } from '../dispatch';

const isBagEmpty = () => !getState().cart.data.entries?.length;

/** The shop takes no code for an empty bag, and most who follow a newsletter have nothing in it yet. */
let waiting: { code: string; isSamePerson: () => boolean } | undefined;

export async function applyPromo(code: string): Promise<void> {
  waiting = undefined;
  const isSamePerson = rememberPerson();
  try {
    const cart = await chainActionCreators().cart.addVoucher(dispatch, { voucherId: code });
    // The shop may take it without a word, though it changes nothing.
    if (containPromoCode(code, cart)) ToastNotification(tr.string(trKeys.Bag.PROMO_APPLIED));
    else ToastNotification(tr.string(trKeys.Error.PROMO_NOT_APPLICABLE), 'negative');
  } catch (error) {
    if ((error as VellsException).errorType === 'CartNoLongerQualifiesForPromo' && isBagEmpty()) {
      waiting = { code, isSamePerson };
      ToastNotification(tr.string(trKeys.Bag.PROMO_WAITS, { promo: code }));
    } else ToastNotification(messageOf(error), 'negative');
  }
}

/** Called whenever something has changed. */
export function applyWaitingPromo(): void {
  if (!waiting || isBagEmpty()) return;
  const { code, isSamePerson } = waiting;
  waiting = undefined;
  if (isSamePerson()) void applyPromo(code);
}
