import { VellsClient } from '@/core/client';
import { type Country, countryArray, type Language, languageFromIso } from '@/core/countries';

/**
 * Returns the initial values of the registration form in the Americas and Europe: only country and language are filled
 * in.
 */
export function createEmptyAccount() {
  const client = VellsClient.getInstance();
  const appCountry = client.getAppCountry();
  return {
    country: (countryArray.find(({ isoCode }) => isoCode === appCountry) ?? '') as Country | '',
    language: (languageFromIso(client.getUserLanguage()) ?? '') as Language | '',
    firstName: '',
    lastName: '',
    username: '',
    newPassword: '',
    birthday: '',
  };
}
