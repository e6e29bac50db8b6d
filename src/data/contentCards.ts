import sortBy from 'lodash/sortBy';
import { type ContentCard, marketing } from '@/platform/marketing';

export type InboxMessage = Pick<ContentCard, 'id' | 'viewed' | 'dismissed' | 'created' | 'extras'> & {
  title: string;
  subtitle: string;
  imageURL?: string;
};

/** Content cards from marketing: messages for the inbox, and cards for the Discover feed. */
export type SplitCards = { discover: ContentCard['extras'][]; inbox: InboxMessage[] };

function toInboxMessage(card: ContentCard): InboxMessage {
  const { id, type, title = '', cardDescription = '', extras, viewed, dismissed, created } = card;
  // A banner shows only its image, so the texts are left out.
  const texts = type === 'Banner' ? { title: '', subtitle: '' } : { title, subtitle: cardDescription };
  return { id, ...texts, imageURL: extras.imageURL, extras: { ...extras }, viewed, dismissed, created };
}

export function splitContentCards(cards: ContentCard[]): SplitCards {
  const at = (place: string) =>
    cards.filter(({ dismissed, extras }) => !dismissed && (extras.location ?? 'inbox') === place);
  return {
    discover: at('discover').map(({ extras }) => extras),
    inbox: sortBy(at('inbox').map(toInboxMessage), 'created'),
  };
}

export const fetchContentCards = async () => splitContentCards(await marketing.cards());

/** Returns the inbox messages, the newest first. @public For an inbox without the Redux store. */
export async function fetchInboxMessages() {
  const messages = (await marketing.cards()).filter(
    ({ dismissed, extras }) => !dismissed && (extras.location || 'inbox') === 'inbox',
  );
  return sortBy(messages.map(toInboxMessage), ({ created }) => -created);
}

export const setMessageRead = (id: string) => marketing.impression(id);
export const deleteMessage = (id: string) => marketing.dismiss(id);
