import { AnalyticsLocale } from '@/core/analytics';
import { navShowModal } from '@/core/navigation';
import { type TextKey, tr } from '@/i18n';
import { trackAccountSettingsNavigation } from '@/ui/links';

/** Analytics events contain the English label in every language. */
export const trackSettingOpened = (label: TextKey) =>
  trackAccountSettingsNavigation('', tr.string(label, AnalyticsLocale));

export const createSettingOpener = (label: TextKey, name: string) => (): void => {
  trackSettingOpened(label);
  navShowModal({ name }).catch(() => {});
};
