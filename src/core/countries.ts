import { type EditionCode, edition, isMerak, isVka, Regions } from '@/env';
import { type TextKey, tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { appStorage } from './storage';

const { Languages, Countries } = trKeys;

type TranslatedName = { trKey: TextKey; readonly name: string };
export type Language = TranslatedName & { isoCode: string; readonly defaultCountry: string };
export type Country = TranslatedName & {
  isoCode: string;
  /** The name of the icon that shows the country's flag. */
  icon: `FlagIcon${string}`;
  /** English always comes first. */
  languages: Language[];
  region: EditionCode;
  /** The id of the loyalty zone, which is the country's code with three letters. */
  zoneIdentifier: string;
};

const createLanguage = (isoCode: string, trKey: TextKey, defaultCountry: () => string): Language => ({
  isoCode,
  trKey,
  get defaultCountry() {
    return defaultCountry();
  },
  get name() {
    return tr.string(trKey);
  },
});

const EN = createLanguage('EN', Languages.ENGLISH, () => edition().getDefaultCountry);
const FR = createLanguage('FR', Languages.FRENCH, () => (isVka ? 'CA' : 'FR'));
const DE = createLanguage('DE', Languages.GERMAN, () => 'DE');
const NL = createLanguage('NL', Languages.DUTCH, () => 'NL');
const CS = createLanguage('CS', Languages.CZECH, () => 'CZ');
const IT = createLanguage('IT', Languages.ITALIAN, () => 'IT');
const ES = createLanguage('ES', Languages.SPANISH, () => 'ES');
const IN = createLanguage('IN', Languages.HINDI, () => 'IN');
const JP = createLanguage('JP', Languages.JAPAN, () => 'JP');
const SV = createLanguage('SV', Languages.SWEDISH, () => 'SE');
const PL = createLanguage('PL', Languages.POLISH, () => 'PL');
const DA = createLanguage('DA', Languages.DANISH, () => 'DK');

/** All languages of the app, sorted as lists show them. */
export const languageArray: readonly Language[] = [EN, FR, DE, NL, CS, IT, ES, IN, JP, SV, PL, DA];

const createCountry = (
  region: EditionCode,
  isoCode: string,
  zoneIdentifier: string,
  trKey: TextKey,
  flag: string,
  languages: Language[],
): Country => ({
  icon: `FlagIcon${flag}`,
  isoCode,
  languages,
  region,
  zoneIdentifier,
  trKey,
  get name() {
    return tr.string(trKey);
  },
});

const { VKE, VKA, MERAK } = Regions;

/** Keep this sequence: if a country is not found, callers show the flag of the first one. */
export const countryArray: readonly Country[] = [
  createCountry(VKE, 'AT', 'AUT', Countries.AUSTRIA, 'Austria', [EN, DE]),
  createCountry(VKE, 'BE', 'BEL', Countries.BELGIUM, 'Belgium', [EN, FR, NL]),
  createCountry(VKE, 'CZ', 'CZE', Countries.CZECH_REPUBLIC, 'CzechRepublic', [EN, CS]),
  createCountry(VKE, 'DK', 'DNK', Countries.DENMARK, 'Denmark', [EN, DA]),
  createCountry(VKE, 'FI', 'FIN', Countries.FINLAND, 'Finland', [EN]),
  createCountry(VKE, 'FR', 'FRA', Countries.FRANCE, 'France', [EN, FR]),
  createCountry(VKE, 'DE', 'DEU', Countries.GERMANY, 'Germany', [EN, DE]),
  createCountry(VKE, 'IE', 'IRL', Countries.IRELAND, 'Ireland', [EN]),
  createCountry(VKE, 'IT', 'ITA', Countries.ITALY, 'Italy', [EN, IT]),
  createCountry(VKE, 'NL', 'NLD', Countries.NETHERLANDS, 'Netherlands', [EN, NL]),
  createCountry(VKE, 'NO', 'NOR', Countries.NORWAY, 'Norway', [EN]),
  createCountry(VKE, 'PL', 'POL', Countries.POLAND, 'Poland', [EN, PL]),
  createCountry(VKE, 'ES', 'ESP', Countries.SPAIN, 'Spain', [EN, ES]),
  createCountry(VKE, 'SE', 'SWE', Countries.SWEDEN, 'Sweden', [EN, SV]),
  createCountry(VKE, 'CH', 'CHE', Countries.SWITZERLAND, 'Switzerland', [EN, DE, FR, IT]),
  createCountry(VKE, 'GB', 'GBR', Countries.UNITED_KINGDOM, 'UnitedKingdom', [EN]),
  createCountry(VKA, 'US', 'USA', Countries.UNITED_STATES, 'UnitedStates', [EN]),
  createCountry(VKA, 'CA', 'CAN', Countries.CANADA, 'Canada', [EN, FR]),
  createCountry(MERAK, 'IN', 'IND', Countries.INDIA, 'India', [EN]),
];

/** Returns all countries with names in the given language, for a preview of that language. */
export const getCountryArray = (locale: string): Country[] => {
  const translateName = <T extends TranslatedName>(row: T): T => ({ ...row, name: tr.string(row.trKey, { locale }) });
  return countryArray.map((row) => translateName({ ...row, languages: row.languages.map(translateName) }));
};

/**
 * Returns the country if the edition sells there, or else the edition's default country. The editions of the Americas
 * and Europe accept each other's countries.
 */
export function countrySupported(isoCode?: string | null): string {
  const code = isoCode?.toUpperCase();
  const country = countryArray.find((row) => row.isoCode === code && (row.region === MERAK) === isMerak);
  return country?.isoCode ?? edition().getDefaultCountry;
}

/**
 * Resolves to the shopper's country while the app starts. Afterwards, use `getAppCountry` of `VellsClient`, which also
 * knows the shop and the member.
 */
export const getAppCountry = async () => countrySupported((await appStorage.country.getCountry()) || device.country());

export const languageFromIso = (isoCode: string) => languageArray.find((row) => row.isoCode === isoCode);

/** "fr_CA" gives "FR". A language that the app does not support gives "EN". */
export const languageCodeToLanguage = (locale: string) =>
  languageFromIso(locale.slice(0, 2).toUpperCase())?.isoCode ?? 'EN';

export const countryIsoToZone = (isoCode: string) =>
  countryArray.find((row) => row.isoCode === isoCode)?.zoneIdentifier;

export const countryZoneToIso = (zone?: string) => countryArray.find((row) => row.zoneIdentifier === zone)?.isoCode;
