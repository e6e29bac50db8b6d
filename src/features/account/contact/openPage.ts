import { sendNamedEvent } from '@/core/analytics/send';
import { navShowModal } from '@/core/navigation';

type Page = { url: string; headerTitle: string; js?: string };

/** The event is for the first load: pages load again when somebody goes on in them. */
export function openPage(page: Page, event: string): void {
  let isTold = false;
  const successAnalytics = () => {
    if (!isTold) sendNamedEvent(event, {});
    isTold = true;
  };
  navShowModal({ name: 'WebViewScreen', passProps: { ...page, successAnalytics } }).catch(() => {});
}
