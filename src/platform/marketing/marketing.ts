import { uuid4 } from '@/platform/crypto';
import { createListeners, type Subscription } from '@/platform/events';
import { links } from '@/platform/links';
import { stage } from '@/platform/stage';

export type ContentCard = {
  id: string;
  type: 'Classic' | 'Banner' | 'Captioned';
  title?: string;
  cardDescription?: string;
  /** Fields that marketing adds to the card, such as `location` ("inbox" or "discover") and `imageURL`. */
  extras: Record<string, string>;
  viewed: boolean;
  dismissed: boolean;
  /** Seconds since 1970. */
  created: number;
};
export type ContentCards = { cards: ContentCard[] };

export type Attribute = 'email' | 'firstName' | 'lastName' | 'gender' | 'language' | 'phoneNumber' | 'country';
type Callback<T> = (error?: Error, result?: T) => void;

const noServiceError = new Error('This build has no marketing service.');
const installationId = uuid4();
const cardListeners = createListeners<ContentCards>();
let currentCards: ContentCard[] = [];
let currentUserId = '';

/** Passes the service's result or error to the callback, exactly once. */
const passToCallback = <T>(answer: Promise<T>, callback: Callback<T>): void => {
  answer.then(
    (result) => callback(undefined, result),
    (error) => callback(error),
  );
};

function replaceCards(cards: ContentCard[]): void {
  currentCards = cards;
  cardListeners.send({ cards });
}

const changeCard = (id: string, changes: Partial<ContentCard>): void => {
  currentCards = currentCards.map((card) => (card.id === id ? { ...card, ...changes } : card));
};

export const marketing = {
  /** Resolves to the link that opened the app, or to null. */
  initialLink: async (): Promise<string | null> => stage.answer('marketing', 'initialLink', [], await links.initial()),

  setLanguage: (language: string): void => stage.record('marketing', 'setLanguage', [language]),
  /** Removes the previous person's cards. */
  changeUser(id: string): void {
    stage.record('marketing', 'changeUser', [id]);
    if (currentUserId && currentUserId !== id) currentCards = [];
    currentUserId = id;
  },
  set: (attribute: Attribute, value: string): void => stage.record('marketing', 'set', [attribute, value]),
  setCustomAttribute(name: string, value: string | number | boolean, callback: Callback<boolean>): void {
    passToCallback(
      stage.answer('marketing', 'setCustomAttribute', [name, value], stage.isOn || noServiceError),
      callback,
    );
  },
  event: (name: string, properties?: object): void => stage.record('marketing', 'event', [name, properties]),
  flush: (): void => stage.record('marketing', 'flush', []),
  /** Passes the id of this installation to the callback, or an empty string if there is no marketing service. */
  installId(callback: Callback<string>): void {
    passToCallback(stage.answer('marketing', 'installId', [], stage.isOn ? installationId : ''), callback);
  },

  cards: (): Promise<ContentCard[]> => stage.answer('marketing', 'cards', [], currentCards),
  /**
   * Requests the current cards. The event "contentCardsUpdated" always follows, even if there is no new card or the
   * service cannot be reached.
   */
  refresh(): void {
    const requestingUserId = currentUserId;
    stage.answer('marketing', 'refresh', [], undefined).then(
      // Ignores the new cards if another person has signed in since the request.
      (cards) => replaceCards((!(requestingUserId && requestingUserId !== currentUserId) && cards) || currentCards),
      () => replaceCards(currentCards),
    );
  },
  impression(id: string): void {
    stage.record('marketing', 'impression', [id]);
    changeCard(id, { viewed: true });
  },
  dismiss(id: string): void {
    stage.record('marketing', 'dismiss', [id]);
    changeCard(id, { dismissed: true });
  },
  on: (_event: 'contentCardsUpdated', handler: (cards: ContentCards) => void): Subscription =>
    cardListeners.add(handler),
};

stage.listen<ContentCards>('marketing', 'contentCardsUpdated', ({ cards }) => replaceCards(cards));
stage.onReset(() => {
  currentCards = [];
  currentUserId = '';
});

const sampleCards: Record<string, Pick<ContentCard, 'type' | 'title' | 'cardDescription' | 'extras'>> = {
  'A message arrives in the inbox': {
    type: 'Classic',
    title: 'We found your jeans',
    cardDescription: 'The pair you looked at last week is back. We put one aside.',
    extras: {
      location: 'inbox',
      messageDetails:
        '<p>You know how it goes: you sleep on it, and somebody else takes the last one.</p><p>Not this time. Your size waits under your name until <b>Sunday evening</b>.</p>',
      ctaURL: 'vell://app/shop/products/men_jeans',
      ctaTitle: 'Show me',
    },
  },
  'A letter from the tailor shop arrives': {
    type: 'Classic',
    title: 'How are the knees?',
    cardDescription: 'A year in, most jeans have something to say. Rosa is listening.',
    extras: {
      location: 'inbox',
      messageDetails:
        '<p>A seam that gives, a button that went its own way: small things, mended before they grow.</p><p>Bring your pair in before ten, and you can wear it home.</p>',
      ctaURL: 'vell://app/landingPage/tailor-shop',
      ctaTitle: 'Visit the tailor shop',
    },
  },
  'A card arrives in the Discover feed': {
    type: 'Captioned',
    title: 'Made to last',
    extras: {
      location: 'discover',
      type: 'standardCard',
      eyebrowText: 'Denim',
      headlineText: 'Made to last',
      ctaText: 'Shop now',
      deepLink: 'vell://app/shop',
    },
  },
};
for (const [label, sample] of Object.entries(sampleCards))
  stage.addButton('marketing', label, () => {
    const card = { ...sample, id: uuid4(), viewed: false, dismissed: false, created: Math.floor(Date.now() / 1000) };
    replaceCards([...currentCards, card]);
  });
stage.addButton('marketing', 'All cards are withdrawn', () => replaceCards([]));
