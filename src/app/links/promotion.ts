import { containPromoCode, displacedCodes, getPromoCodes } from '@/commerce/vouchers';
import { isAnswerLost, messageOf, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { isRecord } from '@/core/isRecord';
import { onPersonChanged, rememberPerson } from '@/core/person';
import { storedData } from '@/core/storage';
import { tr, trKeys } from '@/i18n';
import { chainActionCreators, getState } from '@/store';
import { ToastNotification } from '@/ui/toast';
import { dispatch } from '../dispatch';

const sumOfBag = () => getState().cart.data.subTotal?.value ?? 0;

type Waiting = {
  code: string;
  sum: number;
  /** The time of the bag for which the connection has failed. The next reading is another chance. */
  missed?: number;
};

/** Whoever follows a newsletter has little or nothing in the bag yet, and the shop takes no code for that. */
let waiting: Waiting | undefined;

/** He was told that it will be applied, and may fill his bag days later. */
const stored = storedData(
  'waiting_promo',
  (data): data is Waiting => isRecord(data) && typeof data.code === 'string' && typeof data.sum === 'number',
);

function keepWaiting(promo?: Waiting) {
  waiting = promo;
  (promo ? stored.set(promo) : stored.remove()).catch(ignore);
}
onPersonChanged(() => keepWaiting());

/** After a new start. */
export async function recallWaitingPromo(): Promise<void> {
  const promo = await stored.get();
  waiting ??= promo;
}

/** Tells what became of it, but not again and again that it has to wait. */
export async function applyPromo(code: string, waited?: Waiting): Promise<void> {
  keepWaiting();
  const isSamePerson = rememberPerson();
  try {
    const { addVoucher, fetchCart } = chainActionCreators().cart;
    // A link may have started the app, which has yet to read the bag then. What has waited finds no other code there.
    const before = waited ? undefined : await fetchCart(dispatch).catch(ignore);
    if (!isSamePerson()) return;
    const cart = await addVoucher(dispatch, { voucherId: code });
    // The shop may take it without a word, though it changes nothing.
    if (containPromoCode(code, cart)) ToastNotification(tr.string(trKeys.Bag.PROMO_APPLIED));
    else ToastNotification(tr.string(trKeys.Error.PROMO_NOT_APPLICABLE), 'negative');
    for (const promo of displacedCodes(cart.appliedVouchers, before?.appliedVouchers))
      ToastNotification(tr.string(trKeys.Bag.PROMO_REMOVED_ONLY_ONE, { promo }));
  } catch (error) {
    if ((error as VellsException).errorType === 'CartNoLongerQualifiesForPromo') {
      keepWaiting({ code, sum: sumOfBag() });
      if (!waited) ToastNotification(tr.string(trKeys.Bag.PROMO_WAITS, { promo: code }));
    } else if (waited && isAnswerLost(error)) keepWaiting({ ...waited, missed: getState().cart.dataUpdatedAt });
    else ToastNotification(messageOf(error), 'negative');
  }
}

/** Called whenever something has changed: a fuller bag may do. A code that the shopper has chosen since stays. */
export function applyWaitingPromo(): void {
  const promo = waiting;
  if (!promo || sumOfBag() <= promo.sum || getState().cart.dataUpdatedAt === promo.missed) return;
  keepWaiting();
  if (!getPromoCodes(getState().cart.data.appliedVouchers).length) void applyPromo(promo.code, promo);
}
