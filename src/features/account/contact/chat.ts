import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { chatConversation } from '@/core/storage';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { uuid4 } from '@/platform/crypto';

export const getInAppChatUrl = () => {
  const client = VellsClient.getInstance();
  return tr.string(trKeys.DYNAMIC_LINKS.CONTACT_US_IN_APP, {
    env: env.app.contactUs.hubtypeEnvironment,
    language: client.getUserLanguage().toLowerCase(),
    country: client.getAppCountry().toUpperCase(),
  });
};

export const getWhatsappDeepLink = () => env.app.contactUs.whatsappDeepLink;

/** The page has read its old state before a script can run, so it is loaded once more. */
const script = (conversation: string) => `
if (localStorage.getItem('vells-conversation') !== '${conversation}') {
  localStorage.setItem('vells-conversation', '${conversation}');
  if (localStorage.getItem('botonicState') !== null) {
    localStorage.removeItem('botonicState');
    location.reload();
  }
}`;

/**
 * What the chat's page has to run so that nobody reads what another person has written there. The page itself remembers
 * whose conversation it holds: who leaves before it has loaded has taken over nothing.
 */
export async function takeOverChat(): Promise<string> {
  const known = await chatConversation.get();
  const conversation = known ?? uuid4();
  if (!known) await chatConversation.set(conversation).catch(ignore);
  return script(conversation);
}
