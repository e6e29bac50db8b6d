import { hashedId } from '@/core/analytics';
import { VellsClient } from '@/core/client';
import { isRecord } from '@/core/isRecord';
import { storedData } from '@/core/storage';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';

export const getInAppChatUrl = () => {
  const client = VellsClient.getInstance();
  return tr.string(trKeys.DYNAMIC_LINKS.CONTACT_US_IN_APP, {
    env: env.app.contactUs.hubtypeEnvironment,
    language: client.getUserLanguage().toLowerCase(),
    country: client.getAppCountry().toUpperCase(),
  });
};

export const getWhatsappDeepLink = () => env.app.contactUs.whatsappDeepLink;

type Owner = { email: string };
const isOwner = (data: unknown): data is Owner => isRecord(data) && typeof data.email === 'string';

/** Whose conversation the chat's page keeps on this phone. It need not say who that is. */
const owner = storedData('contactUsUser', isOwner);

/** The page has read its old state before a script can run, so it is loaded once more. */
const resetScript = (opening: string) => `
if (!sessionStorage.getItem('${opening}')) {
  sessionStorage.setItem('${opening}', 'true');
  if (localStorage.getItem('botonicState') !== null) {
    localStorage.removeItem('botonicState');
    location.reload();
  }
}`;

/** What the chat's page has to run so that nobody reads what another person has written there. */
export async function takeOverChat(uid = ''): Promise<string> {
  const email = uid && hashedId(uid);
  const before = await owner.get();
  if (before?.email === email) return '';
  await owner.set({ email }).catch(() => {});
  return before ? resetScript(`vells-${Date.now()}`) : '';
}
