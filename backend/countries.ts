export type CountryCode = keyof typeof countries;

type CountryData = {
  isocode3: string;
  name: string;
  languages: string[];
  currency: string;
  /** Decides the format of amounts, such as "1.234,50 €". */
  locale: string;
  /** An amount in US cents times this rate is the amount in this currency's smallest unit. */
  rate: number;
};

export const countries = {
  US: { isocode3: 'USA', name: 'United States', languages: ['en'], currency: 'USD', locale: 'en-US', rate: 1 },
  CA: { isocode3: 'CAN', name: 'Canada', languages: ['en', 'fr'], currency: 'CAD', locale: 'en-CA', rate: 1.3 },
  GB: { isocode3: 'GBR', name: 'United Kingdom', languages: ['en'], currency: 'GBP', locale: 'en-GB', rate: 1 },
  IE: { isocode3: 'IRL', name: 'Ireland', languages: ['en'], currency: 'EUR', locale: 'en-IE', rate: 1.1 },
  AT: { isocode3: 'AUT', name: 'Austria', languages: ['en', 'de'], currency: 'EUR', locale: 'de-AT', rate: 1.1 },
  BE: { isocode3: 'BEL', name: 'Belgium', languages: ['en', 'fr', 'nl'], currency: 'EUR', locale: 'nl-BE', rate: 1.1 },
  DE: { isocode3: 'DEU', name: 'Germany', languages: ['en', 'de'], currency: 'EUR', locale: 'de-DE', rate: 1.1 },
  ES: { isocode3: 'ESP', name: 'Spain', languages: ['en', 'es'], currency: 'EUR', locale: 'es-ES', rate: 1.1 },
  FI: { isocode3: 'FIN', name: 'Finland', languages: ['en'], currency: 'EUR', locale: 'fi-FI', rate: 1.1 },
  FR: { isocode3: 'FRA', name: 'France', languages: ['en', 'fr'], currency: 'EUR', locale: 'fr-FR', rate: 1.1 },
  IT: { isocode3: 'ITA', name: 'Italy', languages: ['en', 'it'], currency: 'EUR', locale: 'it-IT', rate: 1.1 },
  NL: { isocode3: 'NLD', name: 'Netherlands', languages: ['en', 'nl'], currency: 'EUR', locale: 'nl-NL', rate: 1.1 },
  CH: {
    isocode3: 'CHE',
    name: 'Switzerland',
    languages: ['en', 'de', 'fr', 'it'],
    currency: 'CHF',
    locale: 'de-CH',
    rate: 1.2,
  },
  CZ: { isocode3: 'CZE', name: 'Czech Republic', languages: ['en', 'cs'], currency: 'CZK', locale: 'cs-CZ', rate: 25 },
  DK: { isocode3: 'DNK', name: 'Denmark', languages: ['en', 'da'], currency: 'DKK', locale: 'da-DK', rate: 8 },
  NO: { isocode3: 'NOR', name: 'Norway', languages: ['en'], currency: 'NOK', locale: 'nb-NO', rate: 11 },
  PL: { isocode3: 'POL', name: 'Poland', languages: ['en', 'pl'], currency: 'PLN', locale: 'pl-PL', rate: 4.5 },
  SE: { isocode3: 'SWE', name: 'Sweden', languages: ['en', 'sv'], currency: 'SEK', locale: 'sv-SE', rate: 11 },
  IN: { isocode3: 'IND', name: 'India', languages: ['en'], currency: 'INR', locale: 'en-IN', rate: 50 },
} satisfies Record<string, CountryData>;

/** The country in the format of the commerce API. */
export function countryRecord(isocode: CountryCode) {
  const { isocode3, name } = countries[isocode];
  return { isocode, isocode3, name };
}

const currencyNames = new Intl.DisplayNames(['en'], { type: 'currency' });

export function currencyRecord(country: CountryCode) {
  const { currency } = countries[country];
  const format = new Intl.NumberFormat('en', { style: 'currency', currency, currencyDisplay: 'narrowSymbol' });
  const symbol = format.formatToParts(0)[0]?.value ?? '';
  return { isocode: currency, symbol, name: currencyNames.of(currency) ?? currency };
}

export const isEuropean = (country: CountryCode): boolean => !['US', 'CA', 'IN'].includes(country);

/** "US" for "vellUSSite", "IN" for "VellIN". Unknown sites count as "US". */
export function countryOf(site: string | undefined): CountryCode {
  const code = /^vell(..)/i.exec(site ?? '')?.[1]?.toUpperCase() ?? '';
  return Object.hasOwn(countries, code) ? (code as CountryCode) : 'US';
}
