import { secure } from '@/platform/storage';

/** The names of the phone's secure storage for the member's credentials. */
export const secureStorageNames = { android: 'Vells-Prefs', ios: 'Vells-Service' };

/**
 * Returns the functions for one entry of the phone's secure storage. An entry that cannot be read counts as missing.
 */
const createSecureEntry = (key: string) => ({
  get: () =>
    secure.get(key, secureStorageNames).then(
      (text) => text || undefined,
      () => undefined,
    ),
  set: (text: string) => secure.set(key, text, secureStorageNames).catch(() => {}),
  remove: () => secure.remove(key, secureStorageNames).catch(() => {}),
});

const refreshToken = createSecureEntry('refreshToken-vells');
const username = createSecureEntry('username-vells');
const customerId = createSecureEntry('customerId-vells');
const loginEmail = createSecureEntry('login-email-vells');
const paypalEmail = createSecureEntry('paypalEmail');

export const credentialStore = {
  getRefreshToken: refreshToken.get,
  setRefreshToken: refreshToken.set,
  getUsername: username.get,
  setUsername: username.set,
  getCustomerId: customerId.get,
  setCustomerId: customerId.set,
  getLoginEmail: loginEmail.get,
  setLoginEmail: loginEmail.set,
  removeLoginEmail: loginEmail.remove,
  getPaypalEmail: paypalEmail.get,
  setPaypalEmail: paypalEmail.set,
  removePaypalEmail: paypalEmail.remove,

  /**
   * Removes the token and the user name. The customer id and the login e-mail address can stay, because the next
   * sign-in overwrites them.
   */
  async removeOnLogout() {
    await refreshToken.remove();
    await username.remove();
  },
};
