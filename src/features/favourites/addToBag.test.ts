import { vellsDataSource } from '@/data';
import { withStore } from '@/store/testing';
import { AddToBagError, AddToBagOverMaxQuantityFailure, AddToBagUseCase, GiftCardFailure } from './addToBag';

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
  ['the limit is six', createEntries(6), shirt, undefined, AddToBagOverMaxQuantityFailure, 'only 6'],
  ['a product may have a lower limit', createEntries(2, 2), shirt, undefined, AddToBagOverMaxQuantityFailure, 'only 2'],
  ['a higher limit is ignored', createEntries(6, 10), shirt, undefined, AddToBagOverMaxQuantityFailure, 'only 6'],
  [
    'a bag takes only one e-gift card',
    createEntries(1),
    eGiftCard,
    'EGIFTCARD_ONLY',
    GiftCardFailure,
    'only 1 eGift Card',
  ],
  [
    'no product can be added to an e-gift card',
    createEntries(1),
    shirt,
    'EGIFTCARD_ONLY',
    GiftCardFailure,
    'Your bag has an eGift Card',
  ],
  [
    'no e-gift card can be added to other products',
    createEntries(1),
    eGiftCard,
    undefined,
    GiftCardFailure,
    'eGift Cards can’t be ordered',
  ],
])('a product is not added if a limit forbids it: %s', async (_rule, entries, product, marker, Failure, text) => {
  const outcome = await add(entries, product, 1, marker);
  expect(outcome).toBeInstanceOf(Failure);
  expect((outcome as GiftCardFailure).getMessage()).toContain(text);
  expect(await log('/entries')).toEqual([]);
});

test('an allowed product is added, with a quantity of at least one', async () => {
  expect(await add(undefined, shirt, 0)).toBe(true);
  expect(await vellsDataSource.cart.fetchCart()).toMatchObject({ entries: [{ quantity: 1, product: shirt }] });
});

test('the back end can refuse a product that the app’s own limits allow', async () => {
  await vellsDataSource.cart.addCartItem({ variantCode: shirt.code, quantity: 5 });
  const filledElsewhere = await add([]);
  expect(filledElsewhere).toBeInstanceOf(AddToBagOverMaxQuantityFailure);
  expect((filledElsewhere as AddToBagOverMaxQuantityFailure).getMessage()).toContain('only 6');
  const route = 'POST *entries';
  await next({ route, body: { statusCode: 'giftCardMaxOrderQuantityExceeded' } });
  expect(await add([])).toBeInstanceOf(GiftCardFailure);
  await next({ route, status: 500 });
  const failure = await add([]).catch((error) => error);
  expect(failure).toBeInstanceOf(AddToBagError);
  expect(failure.cause).toMatchObject({ isVellsError: true });
});
