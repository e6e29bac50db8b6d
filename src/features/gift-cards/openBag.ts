import { ignore } from '@/core/ignore';
import { delayNavigation, navDismissAll, navShowModal } from '@/core/navigation';
import { tr, trKeys } from '@/i18n';
import { ToastNotification } from '@/ui/toast';

/**
 * Call this after a card was added to the bag. It closes all modals and opens the bag. A shopper who has left the page
 * in the meantime only sees a short message.
 */
export async function openBag(isOnPage: boolean) {
  if (!isOnPage) return ToastNotification(tr.string(trKeys.Bag.ITEM_ADDED_TO_BAG));
  await navDismissAll().catch(ignore);
  await delayNavigation();
  await navShowModal({ name: 'CartScreen', passProps: { fromGiftCard: true } }).catch(ignore);
}
