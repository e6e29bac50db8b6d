import { ignore } from '@/core/ignore';
import { delayNavigation, navDismissAll, navShowModal } from '@/core/navigation';

/** The card is in the bag: whatever was open on the way is over. */
export async function openBag() {
  await navDismissAll().catch(ignore);
  await delayNavigation();
  await navShowModal({ name: 'CartScreen', passProps: { fromGiftCard: true } }).catch(ignore);
}
