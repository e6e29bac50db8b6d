import { credentialStore } from '@/core/credentialStore';
import { ignore } from '@/core/ignore';
import { handleLogout } from '@/store/logout';

/**
 * For members, the link in the reset e-mail opens a screen that asks for the current password. A member who has
 * forgotten it must be logged out first. The e-mail address is kept, so that the app can log the member in with the new
 * password.
 */
export async function logOutForPasswordReset(email: string) {
  await handleLogout(email, true).catch(ignore);
  await credentialStore.setLoginEmail(email);
}
