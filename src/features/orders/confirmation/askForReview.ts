import { ignore } from '@/core/ignore';
import { runtime } from '@/core/runtime';
import { storedText } from '@/core/storage';

const hasOrdered = storedText('APP_REVIEW_HAS_PLACED_ORDER_WITH_APP');

/** Once, with the first order of this phone: also who is not asked in the end, since others were just asked, had his turn. */
export async function askForReview() {
  if (await hasOrdered.get()) return;
  await hasOrdered.set('true').catch(ignore);
  await runtime.showReviewModal().catch(ignore);
}
