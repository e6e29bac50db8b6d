import once from 'lodash/once';

/** Loads the library when the first name is needed, and not when the app starts. */
const getLibrary = once(() => {
  const library = require('i18n-iso-countries/index') as typeof import('i18n-iso-countries/index');
  library.registerLocale(
    require('i18n-iso-countries/langs/en.json') as typeof import('i18n-iso-countries/langs/en.json'),
  );
  return library;
});

export const countries = {
  /** Returns the English name of a country by its two-letter code. */
  name: (alpha2: string): string | undefined => getLibrary().getName(alpha2, 'en'),
};
