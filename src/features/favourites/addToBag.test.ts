import { vellsDataSource } from '@/data';
import { withStore } from '@/store/testing';
import { AddToBagUseCase } from './addToBag';

const { dispatch, next, log } = withStore();

const shirt = { code: '10037000602830' };
const eGiftCard = { code: 'card', giftCardType: 'ELECTRONIC_GIFTCARD' };
const createEntries = (quantity: number, maxOrderQuantity?: number) => [
  { quantity, product: { ...shirt, maxOrderQuantity } },
];
const add = (
  entries: ReturnType<typeof createEntries> | undefined,
  product: object = shirt,
  quantity = 1,
  marker?: string,
) => AddToBagUseCase.execute(entries, product, quantity, dispatch, marker);

test.each([
  ['the limit is six', createEntries(6), shirt, undefined, 'limit', 'only 6'],
  ['a product may have a lower limit', createEntries(2, 2), shirt, undefined, 'limit', 'only 2'],
  ['a higher limit is ignored', createEntries(6, 10), shirt, undefined, 'limit', 'only 6'],
  ['a bag takes only one e-gift card', createEntries(1), eGiftCard, 'EGIFTCARD_ONLY', 'giftCard', 'only 1 eGift Card'],
  [
    'no product can be added to an e-gift card',
    createEntries(1),
    shirt,
    'EGIFTCARD_ONLY',
    'giftCard',
    'Your bag has an eGift Card',
  ],
  [
    'no e-gift card can be added to other products',
    createEntries(1),
    eGiftCard,
    undefined,
    'giftCard',
    'eGift Cards can’t be ordered',
  ],
])('a product is not added if a limit forbids it: %s', async (_rule, entries, product, marker, outcome, text) => {
  expect(await add(entries, product, 1, marker)).toEqual({ outcome, message: expect.stringContaining(text) });
  expect(await log('/entries')).toEqual([]);
});

test('an allowed product is added, with a quantity of at least one', async () => {
  expect(await add(undefined, shirt, 0)).toEqual({ outcome: 'added' });
  expect(await vellsDataSource.cart.fetchCart()).toMatchObject({ entries: [{ quantity: 1, product: shirt }] });
});

test('the back end can refuse a product that the app’s own limits allow', async () => {
  await vellsDataSource.cart.addCartItem({ variantCode: shirt.code, quantity: 5 });
  expect(await add([])).toEqual({ outcome: 'limit', message: expect.stringContaining('only 6') });
  const route = 'POST *entries';
  await next({ route, body: { statusCode: 'giftCardMaxOrderQuantityExceeded' } });
  expect(await add([])).toMatchObject({ outcome: 'giftCard' });
  await next({ route, status: 500 });
  await expect(add([])).rejects.toMatchObject({ isVellsError: true });
});
