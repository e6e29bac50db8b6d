import { type Country, getCountryArray, type Language } from '@/core/countries';
import { formatLocaleCode } from '@/core/language';
import { appRegion } from '@/env';

/** ISO codes in capital letters, such as "IN" and "EN". */
export type Locale = { country: string; language: string };

/** Returns the countries of the current edition and their languages, named in the language of `localeCode`. */
export const getEditionCountries = (localeCode: string): Country[] =>
  getCountryArray(localeCode).filter(({ region }) => region === appRegion);

const getLanguages = (country: string): Language[] =>
  getEditionCountries('en').find(({ isoCode }) => isoCode === country)?.languages ?? [];

/** Returns the locale of the country in the given language or, if the app does not have that there, in English. */
export function getSupportedLocale(country: string, language: string): Locale {
  const languages = getLanguages(country);
  const spoken = languages.find(({ isoCode }) => isoCode === language) ?? languages[0];
  return { country, language: spoken?.isoCode ?? 'EN' };
}

export const getLocaleCode = ({ country, language }: Locale) => formatLocaleCode(country, language, true);
