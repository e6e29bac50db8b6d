import { sendNamedEvent } from '@/core/analytics/send';
import { navShowModal } from '@/core/navigation';

type Page = { url: string; headerTitle: string; js?: string };

/** Sends the event only for the first load, because the page loads again when the shopper follows a link in it. */
export function openPage(page: Page, event: string): void {
  let isTold = false;
  const successAnalytics = () => {
    if (!isTold) sendNamedEvent(event, {});
    isTold = true;
  };
  navShowModal({ name: 'WebViewScreen', passProps: { ...page, successAnalytics } }).catch(() => {});
}
