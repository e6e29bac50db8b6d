import { ignore } from '@/core/ignore';
import { delayNavigation, navDismissAll, navShowModal } from '@/core/navigation';
import { tr, trKeys } from '@/i18n';
import { ToastNotification } from '@/ui/toast';

/** The card is in the bag: whatever was open on the way is over. Whoever has gone elsewhere only reads it. */
export async function openBag(isWaiting: boolean) {
  if (!isWaiting) return ToastNotification(tr.string(trKeys.Bag.ITEM_ADDED_TO_BAG));
  await navDismissAll().catch(ignore);
  await delayNavigation();
  await navShowModal({ name: 'CartScreen', passProps: { fromGiftCard: true } }).catch(ignore);
}
