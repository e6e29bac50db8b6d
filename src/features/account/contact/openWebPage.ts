import { sendNamedEvent } from '@/core/analytics/send';
import { navShowModal } from '@/core/navigation';

type Page = { url: string; headerTitle: string; js?: string };

/**
 * Opens a web page in the app. The analytics event is sent only when the page first loads, and not again for each link
 * that the shopper follows.
 */
export function openWebPage(page: Page, eventName: string): void {
  let isTold = false;
  const successAnalytics = () => {
    if (!isTold) sendNamedEvent(eventName, {});
    isTold = true;
  };
  navShowModal({ name: 'WebViewScreen', passProps: { ...page, successAnalytics } }).catch(() => {});
}
