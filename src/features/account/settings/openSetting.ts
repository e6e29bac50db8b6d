import { AnalyticsLocale } from '@/core/analytics';
import { navShowModal } from '@/core/navigation';
import { type TextKey, tr } from '@/i18n';
import { trackAccountSettingsNavigation } from '@/ui/links';

/** Events name a row in English, whatever the member reads. */
export const trackSetting = (label: TextKey) => trackAccountSettingsNavigation('', tr.string(label, AnalyticsLocale));

export const openSetting = (label: TextKey, name: string) => (): void => {
  trackSetting(label);
  navShowModal({ name }).catch(() => {});
};
