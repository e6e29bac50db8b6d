import { VellsClient } from '@/core/client';
import { chatConversationId } from '@/core/storage';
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

const getChatResetScript = (conversation: string) => `
if (localStorage.getItem('vells-conversation') !== '${conversation}') {
  localStorage.removeItem('botonicState');
  localStorage.setItem('vells-conversation', '${conversation}');
}`;

/**
 * Returns a script that runs before the chat page loads. If the page has stored a conversation of another person, the
 * script deletes it.
 */
export async function createChatScript(): Promise<string> {
  const savedConversation = await chatConversationId.get();
  const conversation = savedConversation ?? uuid4();
  if (!savedConversation) await chatConversationId.set(conversation);
  return getChatResetScript(conversation);
}
