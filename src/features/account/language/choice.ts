import { type Country, getCountryArray, type Language } from '@/core/countries';
import { formatLocaleCode } from '@/core/language';
import { appRegion } from '@/env';

/** Two capital letters each. */
export type Locale = { country: string; language: string };

/** Where the running edition sells, each country with its languages, all named in the language of the choice. */
export const countriesIn = (localeCode: string): Country[] =>
  getCountryArray(localeCode).filter(({ region }) => region === appRegion);

const languagesOf = (country: string): Language[] =>
  countriesIn('en').find(({ isoCode }) => isoCode === country)?.languages ?? [];

/** What is spoken there of what was chosen before: the same language, else the country's first, which is English. */
export function localeFor(country: string, language: string): Locale {
  const languages = languagesOf(country);
  const spoken = languages.find(({ isoCode }) => isoCode === language) ?? languages[0];
  return { country, language: spoken?.isoCode ?? 'EN' };
}

export const localeCodeOf = ({ country, language }: Locale) => formatLocaleCode(country, language, true);
