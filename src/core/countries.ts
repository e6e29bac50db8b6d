import { type EditionCode, edition, isMerak, isVka, Regions } from '@/env';
import { type TextKey, tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { appStorage } from './storage';

const { Languages, Countries } = trKeys;

type Named = { trKey: TextKey; readonly name: string };
export type Language = Named & { isoCode: string; readonly defaultCountry: string };
export type Country = Named & {
  isoCode: string;
  /** The name of the icon that shows the country's flag. */
  icon: `FlagIcon${string}`;
  /** English always comes first. */
  languages: Language[];
  region: EditionCode;
  /** The id of the loyalty zone, which is the country's code with three letters. */
  zoneIdentifier: string;
};

const language = (isoCode: string, trKey: TextKey, defaultCountry: () => string): Language => ({
  isoCode,
  trKey,
  get defaultCountry() {
    return defaultCountry();
  },
  get name() {
    return tr.string(trKey);
  },
});

const EN = language('EN', Languages.ENGLISH, () => edition().getDefaultCountry);
const FR = language('FR', Languages.FRENCH, () => (isVka ? 'CA' : 'FR'));
const DE = language('DE', Languages.GERMAN, () => 'DE');
const NL = language('NL', Languages.DUTCH, () => 'NL');
const CS = language('CS', Languages.CZECH, () => 'CZ');
const IT = language('IT', Languages.ITALIAN, () => 'IT');
const ES = language('ES', Languages.SPANISH, () => 'ES');
const IN = language('IN', Languages.HINDI, () => 'IN');
const JP = language('JP', Languages.JAPAN, () => 'JP');
const SV = language('SV', Languages.SWEDISH, () => 'SE');
const PL = language('PL', Languages.POLISH, () => 'PL');
const DA = language('DA', Languages.DANISH, () => 'DK');

/** Sorted as lists show them. */
export const languageArray: readonly Language[] = [EN, FR, DE, NL, CS, IT, ES, IN, JP, SV, PL, DA];

const country = (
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
  country(VKE, 'AT', 'AUT', Countries.AUSTRIA, 'Austria', [EN, DE]),
  country(VKE, 'BE', 'BEL', Countries.BELGIUM, 'Belgium', [EN, FR, NL]),
  country(VKE, 'CZ', 'CZE', Countries.CZECH_REPUBLIC, 'CzechRepublic', [EN, CS]),
  country(VKE, 'DK', 'DNK', Countries.DENMARK, 'Denmark', [EN, DA]),
  country(VKE, 'FI', 'FIN', Countries.FINLAND, 'Finland', [EN]),
  country(VKE, 'FR', 'FRA', Countries.FRANCE, 'France', [EN, FR]),
  country(VKE, 'DE', 'DEU', Countries.GERMANY, 'Germany', [EN, DE]),
  country(VKE, 'IE', 'IRL', Countries.IRELAND, 'Ireland', [EN]),
  country(VKE, 'IT', 'ITA', Countries.ITALY, 'Italy', [EN, IT]),
  country(VKE, 'NL', 'NLD', Countries.NETHERLANDS, 'Netherlands', [EN, NL]),
  country(VKE, 'NO', 'NOR', Countries.NORWAY, 'Norway', [EN]),
  country(VKE, 'PL', 'POL', Countries.POLAND, 'Poland', [EN, PL]),
  country(VKE, 'ES', 'ESP', Countries.SPAIN, 'Spain', [EN, ES]),
  country(VKE, 'SE', 'SWE', Countries.SWEDEN, 'Sweden', [EN, SV]),
  country(VKE, 'CH', 'CHE', Countries.SWITZERLAND, 'Switzerland', [EN, DE, FR, IT]),
  country(VKE, 'GB', 'GBR', Countries.UNITED_KINGDOM, 'UnitedKingdom', [EN]),
  country(VKA, 'US', 'USA', Countries.UNITED_STATES, 'UnitedStates', [EN]),
  country(VKA, 'CA', 'CAN', Countries.CANADA, 'Canada', [EN, FR]),
  country(MERAK, 'IN', 'IND', Countries.INDIA, 'India', [EN]),
];

/** Returns all countries with names in the given language, for a preview of that language. */
export const getCountryArray = (locale: string): Country[] => {
  const named = <T extends Named>(row: T): T => ({ ...row, name: tr.string(row.trKey, { locale }) });
  return countryArray.map((row) => named({ ...row, languages: row.languages.map(named) }));
};

/**
 * Returns the country if the edition sells there, or else the edition's default country. The editions of the Americas
 * and Europe accept each other's countries.
 */
export function countrySupported(isoCode?: string | null): string {
  const wanted = isoCode?.toUpperCase();
  const found = countryArray.find((row) => row.isoCode === wanted && (row.region === MERAK) === isMerak);
  return found?.isoCode ?? edition().getDefaultCountry;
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
