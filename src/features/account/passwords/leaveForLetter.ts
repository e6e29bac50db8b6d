import { credentialStore } from '@/core/credentialStore';
import { ignore } from '@/core/ignore';
import { handleLogout } from '@/store/logout';

/**
 * The letter's link asks members for the password that they know. Who has forgotten his is none any more, but the letter
 * is still his, and signs him in again.
 */
export async function leaveForLetter(email: string) {
  await handleLogout(email, true).catch(ignore);
  await credentialStore.setLoginEmail(email);
}
