import { env, isMerak } from '@/env';
import { tr } from '@/i18n';
import { device } from '@/platform/device';
import { isLoyaltyEnabled } from '../appType';
import { BaseStore } from '../baseStore';
import { countrySupported, countryZoneToIso, languageCodeToLanguage } from '../countries';
import { formatLocaleCode, languageSupported } from '../language';
import { User } from '../user';
import { getGlobalGoldLoopLoyaltySystem } from './session';

/** The country whose shop the app uses, as two capital letters. */
export function getAppCountry() {
  const defaultCountry = isMerak ? env.app.vells.countryCode : User.getCountry();
  const hasZone = isLoyaltyEnabled() && !getGlobalGoldLoopLoyaltySystem();
  const home = (hasZone && countryZoneToIso(User.getLoyaltyZoneCode())) || defaultCountry;
  return countrySupported(BaseStore.getCountry()?.isocode || device.country() || home);
}

/** Returns the app's current language if the country's shop offers it, or else "EN". */
export function getUserLanguage() {
  const language = languageCodeToLanguage(tr.currentLocale());
  return languageSupported(language) ? language : 'EN';
}

/**
 * Returns the language code for the back ends: "fr_CA", or "fr-ca" if `dash` is true. Czech without a dash becomes
 * "en", because the back ends treat it as English.
 */
export const formatLanguageCode = (country: string, language: string, dash = false) =>
  language === 'CS' && !dash ? 'en' : formatLocaleCode(country, language, dash);

export const getLanguageCode = (dash = false) => formatLanguageCode(getAppCountry(), getUserLanguage(), dash);
