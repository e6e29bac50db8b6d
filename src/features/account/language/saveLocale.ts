import { runtime } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { switchGuestCartGuid } from '@/data/cart';
import { switchFavoritesListUid } from '@/data/favorites';
import { saveCountryToLocalStorage, saveLanguageToLocalStorage } from '@/data/savedLocale';
import { trackCountryChange, trackLanguageChange } from '../analytics';
import type { Locale } from './locale';

/** Keeps the guest's bag and favourites of the old country, so that the guest finds them again after changing back. */
async function keepGuestData(from: string, to: string) {
  await appStorage.gatedCheckout.setShouldPersistGatedCheckout(true);
  if (from === to) return;
  await switchGuestCartGuid(from, to);
  await switchFavoritesListUid(from, to);
}

/**
 * Saves country and language, and resolves to true if one of them has changed. Each country has its own shop, so a new
 * country restarts the app.
 */
export async function saveLocale(oldLocale: Locale, { country, language }: Locale, isGuest: boolean): Promise<boolean> {
  const hasNewCountry = oldLocale.country !== country;
  const hasNewLanguage = oldLocale.language !== language;
  if (!hasNewCountry && !hasNewLanguage) return false;

  if (isGuest) await keepGuestData(oldLocale.country, country);
  await saveLanguageToLocalStorage(language, country, hasNewCountry);
  await saveCountryToLocalStorage(country);
  if (!isGuest && hasNewLanguage) trackLanguageChange(oldLocale.language || 'EN', language);
  if (!isGuest && hasNewCountry) trackCountryChange(oldLocale.country, country);
  if (hasNewCountry) await runtime.hardRestart();
  return true;
}
