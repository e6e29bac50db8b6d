import once from 'lodash/once';

/** Loaded when first used: it makes itself ready for names in every script. */
const names = once(() => {
  const library = require('i18n-iso-countries/index') as typeof import('i18n-iso-countries/index');
  library.registerLocale(
    require('i18n-iso-countries/langs/en.json') as typeof import('i18n-iso-countries/langs/en.json'),
  );
  return library;
});

export const countries = {
  /** The English name of a country, known by its two letters. */
  name: (alpha2: string): string | undefined => names().getName(alpha2, 'en'),
};
