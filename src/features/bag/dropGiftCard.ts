import { ignore } from '@/core/ignore';
import { tr, trKeys } from '@/i18n';
import { type Dispatch, getState, vkaFlows } from '@/store';
import { ToastNotification } from '@/ui/toast';

/** The gift card that was to pay covers another total. Whoever has applied it hears that it no longer pays. */
export async function dropGiftCard(dispatch: Dispatch) {
  if (!getState().cart.data.additionalPaymentInfos?.length) return;
  await vkaFlows.giftCard
    .removeGiftCard(dispatch)
    .then(() => ToastNotification(tr.string(trKeys.GIFT_CARD.GIFT_CARD_REMOVED)), ignore);
}
