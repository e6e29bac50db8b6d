import { VellsClient } from '@/core/client';
import { changeLanguage } from '@/core/language';
import { runtime } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { events } from '@/platform/events';
import { marketing } from '@/platform/marketing';

export async function saveCountryToLocalStorage(isoCode: string) {
  if ((await appStorage.country.getCountry()) !== isoCode) await appStorage.country.setCountry(isoCode);
}

/**
 * Stores the language, and switches the app to it. With `skipReload`, the screens do not load their data again, because
 * the app is only starting or the caller restarts it.
 */
export async function saveLanguageToLocalStorage(isoCode: string, country?: string, skipReload = false) {
  const client = VellsClient.getInstance();
  const previousLanguage = await appStorage.language.getLanguage();
  const currentLanguage = client.formatLanguageCode(country || client.getAppCountry(), isoCode);
  if (!currentLanguage || currentLanguage === previousLanguage) return;

  await appStorage.language.setLanguage(currentLanguage);
  const hasOtherTexts = changeLanguage(currentLanguage);
  marketing.setLanguage(currentLanguage.slice(0, 2));
  if (!hasOtherTexts) return;

  runtime.renewDeepLinking();
  runtime.refreshBottomTabs();
  if (skipReload) return;
  events.emit('language:changed', { hasChanged: true, previousLanguage, currentLanguage });
  runtime.onResume().catch(console.warn);
}
