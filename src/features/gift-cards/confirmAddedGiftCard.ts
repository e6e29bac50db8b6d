import { ignore } from '@/core/ignore';
import { delayNavigation, navDismissAll, navShowModal } from '@/core/navigation';
import { tr, trKeys } from '@/i18n';
import { ToastNotification } from '@/ui/toast';

/**
 * Call this after a gift card was added to the bag. If the shopper is still on the page, it closes all modals and opens
 * the bag. Otherwise, it only shows a short message.
 */
export async function confirmAddedGiftCard(isOnPage: boolean) {
  if (!isOnPage) return ToastNotification(tr.string(trKeys.Bag.ITEM_ADDED_TO_BAG));
  await navDismissAll().catch(ignore);
  await delayNavigation();
  await navShowModal({ name: 'CartScreen', passProps: { fromGiftCard: true } }).catch(ignore);
}
