export type CountryCode = keyof typeof countries;

type CountryData = {
  isocode3: string;
  name: string;
  languages: string[];
  currency: { isocode: string; symbol: string; name: string };
  /** For writing amounts. */
  locale: string;
  /** What an amount in American cents becomes here, in this currency's smallest unit. */
  rate: number;
};

const dollar = { isocode: 'USD', symbol: '$', name: 'US Dollar' };
const canadianDollar = { isocode: 'CAD', symbol: '$', name: 'Canadian Dollar' };
const euro = { isocode: 'EUR', symbol: '€', name: 'Euro' };
const pound = { isocode: 'GBP', symbol: '£', name: 'Pound Sterling' };
const franc = { isocode: 'CHF', symbol: 'CHF', name: 'Swiss Franc' };
const rupee = { isocode: 'INR', symbol: '₹', name: 'Indian Rupee' };
const danishCrown = { isocode: 'DKK', symbol: 'kr', name: 'Danish Krone' };
const norwegianCrown = { isocode: 'NOK', symbol: 'kr', name: 'Norwegian Krone' };
const swedishCrown = { isocode: 'SEK', symbol: 'kr', name: 'Swedish Krona' };
const czechCrown = { isocode: 'CZK', symbol: 'Kč', name: 'Czech Koruna' };
const zloty = { isocode: 'PLN', symbol: 'zł', name: 'Polish Zloty' };

export const countries = {
  US: { isocode3: 'USA', name: 'United States', languages: ['en'], currency: dollar, locale: 'en-US', rate: 1 },
  CA: {
    isocode3: 'CAN',
    name: 'Canada',
    languages: ['en', 'fr'],
    currency: canadianDollar,
    locale: 'en-CA',
    rate: 1.3,
  },
  GB: { isocode3: 'GBR', name: 'United Kingdom', languages: ['en'], currency: pound, locale: 'en-GB', rate: 1 },
  IE: { isocode3: 'IRL', name: 'Ireland', languages: ['en'], currency: euro, locale: 'en-IE', rate: 1.1 },
  AT: { isocode3: 'AUT', name: 'Austria', languages: ['en', 'de'], currency: euro, locale: 'de-AT', rate: 1.1 },
  BE: { isocode3: 'BEL', name: 'Belgium', languages: ['en', 'fr', 'nl'], currency: euro, locale: 'nl-BE', rate: 1.1 },
  DE: { isocode3: 'DEU', name: 'Germany', languages: ['en', 'de'], currency: euro, locale: 'de-DE', rate: 1.1 },
  ES: { isocode3: 'ESP', name: 'Spain', languages: ['en', 'es'], currency: euro, locale: 'es-ES', rate: 1.1 },
  FI: { isocode3: 'FIN', name: 'Finland', languages: ['en'], currency: euro, locale: 'fi-FI', rate: 1.1 },
  FR: { isocode3: 'FRA', name: 'France', languages: ['en', 'fr'], currency: euro, locale: 'fr-FR', rate: 1.1 },
  IT: { isocode3: 'ITA', name: 'Italy', languages: ['en', 'it'], currency: euro, locale: 'it-IT', rate: 1.1 },
  NL: { isocode3: 'NLD', name: 'Netherlands', languages: ['en', 'nl'], currency: euro, locale: 'nl-NL', rate: 1.1 },
  CH: {
    isocode3: 'CHE',
    name: 'Switzerland',
    languages: ['en', 'de', 'fr', 'it'],
    currency: franc,
    locale: 'de-CH',
    rate: 1.2,
  },
  CZ: {
    isocode3: 'CZE',
    name: 'Czech Republic',
    languages: ['en', 'cs'],
    currency: czechCrown,
    locale: 'cs-CZ',
    rate: 25,
  },
  DK: { isocode3: 'DNK', name: 'Denmark', languages: ['en', 'da'], currency: danishCrown, locale: 'da-DK', rate: 8 },
  NO: { isocode3: 'NOR', name: 'Norway', languages: ['en'], currency: norwegianCrown, locale: 'nb-NO', rate: 11 },
  PL: { isocode3: 'POL', name: 'Poland', languages: ['en', 'pl'], currency: zloty, locale: 'pl-PL', rate: 4.5 },
  SE: { isocode3: 'SWE', name: 'Sweden', languages: ['en', 'sv'], currency: swedishCrown, locale: 'sv-SE', rate: 11 },
  IN: { isocode3: 'IND', name: 'India', languages: ['en'], currency: rupee, locale: 'en-IN', rate: 50 },
} satisfies Record<string, CountryData>;

export const isEuropean = (country: CountryCode): boolean => !['US', 'CA', 'IN'].includes(country);

/** "US" for "vellUSSite", "IN" for "VellIN"; an unknown site sells as in America. */
export function countryOf(site: string | undefined): CountryCode {
  const code = /^vell(..)/i.exec(site ?? '')?.[1]?.toUpperCase() ?? '';
  return Object.hasOwn(countries, code) ? (code as CountryCode) : 'US';
}
