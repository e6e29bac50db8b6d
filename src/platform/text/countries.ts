import countryNames from 'i18n-iso-countries/index';
import english from 'i18n-iso-countries/langs/en.json';

countryNames.registerLocale(english);

export const countries = {
  /** The English name of a country, known by its two letters. */
  name: (alpha2: string): string | undefined => countryNames.getName(alpha2, 'en'),
};
