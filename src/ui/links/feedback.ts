import { navShowModal } from '@/core/navigation';
import { User } from '@/core/user';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';

const { Settings } = trKeys;

/**
 * Opens the feedback form with the shopper's e-mail address, the app version and the phone model, so that support need
 * not ask for them.
 */
export function showFeedback(): void {
  const query = new URLSearchParams({
    email: User.getEmail() ?? '',
    AppVersion: env.app.version,
    DeviceVersion: device.model,
  });
  const passProps = {
    url: `${tr.string(Settings.APP_FEEDBACK_URL)}?${query}`,
    headerTitle: tr.string(Settings.FEEDBACK),
  };
  navShowModal({ name: 'WebViewScreen', passProps }).catch(() => {});
}
