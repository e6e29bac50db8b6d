import { ignore } from '@/core/ignore';
import { runtime } from '@/core/runtime';
import { createStoredText } from '@/core/storage';

const storedHasOrdered = createStoredText('APP_REVIEW_HAS_PLACED_ORDER_WITH_APP');

/**
 * Asks for a review after the first order on this phone, and never after later orders, even if `showReviewModal` has
 * skipped the question the first time because the app has asked for a rating recently.
 */
export async function askForReview() {
  if (await storedHasOrdered.get()) return;
  await storedHasOrdered.set('true');
  await runtime.showReviewModal().catch(ignore);
}
