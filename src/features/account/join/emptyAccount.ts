import { VellsClient } from '@/core/client';
import { type Country, countryArray, type Language, languageFromIso } from '@/core/countries';

/** What the registration begins with in America and Europe: nothing but where the app is and what it speaks. */
export function emptyAccount() {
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
