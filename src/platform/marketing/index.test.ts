import { type ContentCard, marketing, target } from '@/platform/marketing';
import { stage } from '@/platform/stage';

const card: ContentCard = { id: 'a', type: 'Classic', extras: {}, viewed: false, dismissed: false, created: 1 };

beforeEach(() => stage.reset());

test('a marketing card is marked after it was viewed or dismissed', async () => {
  const updates: ContentCard[][] = [];
  const sub = marketing.on('contentCardsUpdated', ({ cards }) => updates.push(cards));
  stage.emit('marketing', 'contentCardsUpdated', { cards: [card, { ...card, id: 'b' }] });
  expect(updates).toHaveLength(1);
  marketing.impression('a');
  marketing.dismiss('b');
  expect(await marketing.cards()).toEqual([
    { ...card, viewed: true },
    { ...card, id: 'b', dismissed: true },
  ]);
  sub.remove();
});

test('the next person does not get the cards of the previous one', async () => {
  marketing.changeUser('one');
  stage.emit('marketing', 'contentCardsUpdated', { cards: [card] });
  marketing.changeUser('one');
  expect(await marketing.cards()).toEqual([card]);
  marketing.changeUser('other');
  expect(await marketing.cards()).toEqual([]);
});

test('each request gets exactly one answer: the offer for its location, or its default text', async () => {
  stage.scriptAnswer('target', 'retrieve', (location: string) => (location === 'Here' ? 'offer' : undefined));
  const texts: string[] = [];
  const requests = ['Here', 'There'].map((location) =>
    target.request(location, {}, 'default', (_, text) => texts.push(`${location}: ${text}`)),
  );
  target.retrieve(requests, {});
  await new Promise((resolve) => setTimeout(resolve));
  expect(texts).toEqual(['Here: offer', 'There: default']);
});
