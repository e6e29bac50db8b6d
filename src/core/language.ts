import { tr } from '@/i18n';
import { device, setPageLanguage } from '@/platform/device';
import type { BaseStore } from '@/records/baseStore';
import { languageArray, languageCodeToLanguage } from './countries';
import { runtime } from './runtime';
import { appStorage } from './storage';

/**
 * True if the country's shop and the app both support the language. Czech counts as supported in the Czech Republic,
 * although the back ends do not have it. Always false until the base store has been fetched.
 */
export function languageSupported(isoCode: string, store: Partial<BaseStore> = runtime.getState().baseStore.data) {
  if (store.country?.isocode === 'CZ' && isoCode === 'CS') return true;
  const code = isoCode.toUpperCase();
  const isOffered = store.languages?.some(({ isocode }) => isocode?.slice(0, 2).toUpperCase() === code) ?? false;
  return isOffered && languageArray.some((row) => row.isoCode === code);
}

/**
 * Returns the member's language, or else the phone's. With `keepCanadian`, Canadian English returns "en_CA", because
 * the app has separate texts for it.
 */
export function getLocaleLanguage(keepCanadian = false) {
  const { language, country } = runtime.getState().user.data;
  if (language?.isocode) {
    const locale = language.isocode.includes('_') ? language.isocode : `${language.isocode}_${country?.isocode ?? ''}`;
    return keepCanadian && locale.toLowerCase() === 'en_ca' ? locale : languageCodeToLanguage(locale);
  }
  const spoken = (device.locales()[0]?.languageCode ?? '').toUpperCase();
  return languageSupported(spoken) ? spoken : 'EN';
}

/** Converts "fr_CA", the form that is stored and sent, to the language tag "fr-CA", which texts and numbers need. */
export function formatLocale(code: string) {
  const [language = '', country] = code.split('_');
  return country === undefined ? code : `${language.toLowerCase()}-${country.toUpperCase()}`;
}

const englishCountries = ['GB', 'US', 'CA', 'IN', 'IE'];

/** Returns "fr_CA", or "fr-ca" if `dash` is true. For countries outside `englishCountries`, English is only "en". */
export function formatLocaleCode(country: string, language: string, dash = false) {
  if (language.toUpperCase() === 'EN' && !englishCountries.includes(country)) return 'en';
  const spoken = language.toLowerCase();
  return dash ? `${spoken}-${country.toLowerCase()}` : `${spoken}_${country}`;
}

/** Switches the app to the language. Returns false if the app already uses it. */
export function changeLanguage(code: string) {
  const locale = formatLocale(code);
  if (!locale || locale === tr.currentLocale()) return false;
  tr.setLocale(locale);
  setPageLanguage(locale);
  return true;
}

/**
 * Returns the phone's language without the country, or "en" if the phone reports no country. Only Canadian English
 * keeps the country, because the app has separate texts for it.
 */
function getPhoneLanguage() {
  const [language, country] = device.locales()[0]?.languageTag.split('-') ?? [];
  if (!language || !country) return 'en';
  return language === 'en' && country.toUpperCase() === 'CA' ? 'en_CA' : language;
}

export async function setIntroLanguage() {
  changeLanguage((await appStorage.language.getLanguage()) || getPhoneLanguage());
}
