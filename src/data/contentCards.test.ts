import type { ContentCard } from '@/platform/marketing';
import { splitContentCards } from './contentCards';

const createCard = (id: string, created: number, extras: ContentCard['extras'], changes?: Partial<ContentCard>) => ({
  id,
  type: 'Classic' as const,
  title: id,
  extras,
  viewed: false,
  dismissed: false,
  created,
  ...changes,
});

test('a content card appears at its location, or in the inbox if it has no location', () => {
  const { inbox, discover } = splitContentCards([
    createCard('late', 2, {}),
    createCard('early', 1, { location: 'inbox', imageURL: 'a.jpg' }, { type: 'Banner' }),
    createCard('feed', 3, { location: 'discover', type: 'standardCard' }),
    createCard('elsewhere', 4, { location: 'offers' }),
    createCard('gone', 5, {}, { dismissed: true }),
  ]);
  expect(inbox.map(({ id, title, imageURL }) => [id, title, imageURL])).toEqual([
    ['early', '', 'a.jpg'],
    ['late', 'late', undefined],
  ]);
  expect(discover).toEqual([{ location: 'discover', type: 'standardCard' }]);
});
