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

const script = (conversation: string) => `
if (localStorage.getItem('vells-conversation') !== '${conversation}') {
  localStorage.removeItem('botonicState');
  localStorage.setItem('vells-conversation', '${conversation}');
}`;

/**
 * What has to run before the chat's page is there, so that nobody reads what another person has written in it. The site
 * itself remembers whose conversation it holds: who leaves before that has taken over nothing.
 */
export async function takeOverChat(): Promise<string> {
  const known = await chatConversation.get();
  const conversation = known ?? uuid4();
  if (!known) await chatConversation.set(conversation).catch(ignore);
  return script(conversation);
}
