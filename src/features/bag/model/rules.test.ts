import type { Availability } from '@/commerce/availability';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { openStore } from '@/store';
import { bagEdition } from '../editions';
import { type Bag, readBag } from './bag';
import { coinsOf } from './coins';
import { hasRunOut, mostOf, stockFor } from './stock';
import { amountsOf } from './totals';

type Edition = 'vka' | 'vke' | 'merak';
const enter = (edition: Edition) => enterEnvironment(`${edition}_local`);
afterEach(() => enter('vka'));

const code = '1000000010S';
const money = (value: number, currencyIso = 'USD') => ({
  value,
  currencyIso,
  formattedValue: `${currencyIso} ${value}`,
});
const store = { name: '1101', displayName: 'Market Street' };

type Change = Omit<Partial<CartEntry>, 'product' | 'deliveryPointOfService'> & {
  product?: Partial<CartEntry['product']>;
  deliveryPointOfService?: object;
};
const entry = ({ product, ...more }: Change = {}) =>
  ({
    entryNumber: 0,
    quantity: 1,
    product: { code, stock: { stockLevel: 9, stockLevelStatus: 'inStock' }, maxOrderQuantity: 6, ...product },
    ...more,
  }) as CartEntry;

type Known = { cart?: object; shop?: object; user?: object } & Partial<Omit<Bag, 'cart' | 'shop' | 'user'>>;
function bagWith({ cart, shop, user, ...more }: Known = {}): Bag {
  const features = [{ feature: 'EnablePreOrder', enabled: true }];
  const bag = readBag(openStore({ baseStore: { data: { features } } }).getState());
  return {
    ...bag,
    ...more,
    cart: { ...bag.cart, ...cart },
    shop: { ...bag.shop, ...shop },
    user: { ...bag.user, ...user },
  };
}

const numbered = (entryNumber: number, more: Change = {}) => entry({ entryNumber, ...more });

test.each<[Edition, CartEntry[], object]>([
  [
    'vka',
    [
      numbered(0),
      numbered(1, { deliveryPointOfService: store }),
      numbered(2),
      numbered(990, { freeGift: true }),
      numbered(995),
    ],
    { ship: [2, 0, 990], pickup: [1] },
  ],
  ['vka', [numbered(1, { deliveryMode: { code: 'pickup-in-store' } })], { pickup: [1] }],
  ['vke', [numbered(0), numbered(3), numbered(1)], { ship: [3, 1, 0] }],
  ['merak', [numbered(0), numbered(1, { quantity: 3 }), numbered(2, { quantity: 2 })], { ship: [1, 2, 0] }],
  ['merak', [], {}],
])('%s shows its entries in groups, in its order', (edition, entries, expected) => {
  enter(edition);
  const groups = bagEdition().groups(entries);
  const numbers = groups.map(({ name, entries }) => [name, entries.map(({ entryNumber }) => entryNumber)]);
  expect(Object.fromEntries(numbers)).toEqual(expected);
});

const american = (more: Partial<Availability> = {}) => ({
  availabilities: [{ itemName: code, dcGroupQuantity: 5, atcQuantity: 5, ...more }],
});
const european = (more: Partial<Availability> = {}) => ({
  availabilities: [{ sku: code, dcGroupQuantity: 5, atcQuantity: 5, requestedQuantity: 1, ...more }],
});
const reserved = (more: object = {}, skipRequest = false) => ({
  reservationDetails: {
    skipRequest,
    expiredAt: 0,
    reservationItems: [{ id: code, isAllocated: false, ...more }],
  } as never,
});
const isSfsEligible = { shop: { isSfsEligible: true } };
const someAddress = { cart: { deliveryAddress: { line1: 'Nowhere 1', avsVerified: false } } };
const uncheckedAddress = { cart: { deliveryAddress: { line1: 'Main St 1' } } };
const onlyInStores = { dcGroupQuantity: 0, atcQuantity: 3 };
const ahead = { preOrder: true };
const sellsAhead = (totalInTransitQuantity: number) => american({ futureInventory: { totalInTransitQuantity } });

test.each<[Edition, string, Change, Known, string | undefined]>([
  ['vka', 'enough', {}, american(), undefined],
  ['vka', 'none left', {}, american({ atcQuantity: 0 }), 'ITEM_OUT_OF_STOCK!'],
  ['vka', 'unknown to the warehouse', { product: { code: '2' } }, american(), 'ITEM_OUT_OF_STOCK!'],
  ['vka', 'a gift card', { product: { code: '2', pdpGroupId: 'PhysicalGiftCard' } }, american(), undefined],
  ['vka', 'nobody could ask', {}, { availabilities: [{ skipRequest: true }] }, undefined],
  ['vka', 'too few', { quantity: 6 }, american(), 'QUANTITY_NOT_AVAILABLE_SHIP!'],
  [
    'vka',
    'too few in the store',
    { quantity: 6, deliveryPointOfService: store },
    american({ viewConfiguration: 'Vells-BOPIS' }),
    'QUANTITY_NOT_AVAILABLE_STORE!',
  ],
  ['vka', 'taken by others at the last moment', {}, { ...american(), ...reserved() }, 'ITEM_OUT_OF_STOCK!'],
  ['vka', 'not set aside, which does not matter', {}, { ...american(), ...reserved({}, true) }, undefined],
  ['vka', 'sent by a store to nowhere', {}, { ...american(onlyInStores), ...someAddress }, 'UNVERIFIED_ADDRESS_ITEM'],
  ['vka', 'sent by a store to an unchecked address', {}, { ...american(onlyInStores), ...uncheckedAddress }, undefined],
  ['vka', 'enough on its way', { product: ahead }, sellsAhead(5), undefined],
  ['vka', 'nothing on its way', { product: ahead }, sellsAhead(0), 'ITEM_OUT_OF_STOCK!'],
  ['vke', 'enough', {}, european(), undefined],
  ['vke', 'none left', {}, european({ atcQuantity: 0 }), 'OUT_OF_STOCK_MESSAGE!'],
  [
    'vke',
    'the last one, still set aside',
    {},
    european({ atcQuantity: 0, inStockPlusAllocatedQuantity: 1 }),
    undefined,
  ],
  [
    'vke',
    'too few, so that there are fewer now',
    {},
    european({ atcQuantity: 1, requestedQuantity: 2 }),
    'LOW_QUANTITY',
  ],
  [
    'vke',
    'sent by a store to nowhere',
    {},
    { ...european(onlyInStores), ...someAddress, shop: { ...isSfsEligible.shop, avsFlag: true } },
    'UNVERIFIED_ADDRESS_ITEM',
  ],
  [
    'vke',
    'sent by a store where nobody checks addresses',
    {},
    { ...european(onlyInStores), ...someAddress, ...isSfsEligible },
    undefined,
  ],
  ['vke', 'taken by others at the last moment', {}, { ...european(), ...reserved() }, 'OUT_OF_STOCK_MESSAGE!'],
  [
    'vke',
    'given back when the checkout was closed',
    {},
    { ...european(), ...isSfsEligible, reservationDetails: { skipRequest: true, reservationItems: [] } as never },
    undefined,
  ],
  ['merak', 'nothing is known yet', {}, {}, undefined],
  ['merak', 'none left', {}, reserved({ orderedQuantity: '1', availableQty: '0' }), 'ITEM_OUT_OF_STOCK'],
  [
    'merak',
    'too few',
    { quantity: 10 },
    reserved({ orderedQuantity: '10', availableQty: '9' }),
    'QUANTITY_NOT_AVAILABLE_SHIP',
  ],
  ['merak', 'lowered since', { quantity: 9 }, reserved({ orderedQuantity: '10', availableQty: '9' }), undefined],
  [
    'merak',
    'numbers, not texts, are compared',
    { quantity: 2 },
    reserved({ orderedQuantity: '2', availableQty: '10' }),
    undefined,
  ],
])('%s: %s', (edition, _case, change, known, expected) => {
  enter(edition);
  const problem = bagEdition().problemOf(entry(change), bagWith(known));
  const name = problem && String(problem.text).split('.').pop();
  expect(name && name + (problem?.blocks ? '!' : '')).toBe(expected);
});

test('a promotion that leaves an entry out says so, unless the shop shows what each one saves', () => {
  const cart = { appliedProductPromotions: [{ consumedEntries: [{ orderEntryNumber: 7 }] }] };
  const features = [{ feature: 'CartPromoCarousel', enabled: true, versionSupported: '5.0.0' }];
  const { problemOf } = bagEdition();
  expect(problemOf(entry(), bagWith({ cart }))?.text).toBe('Bag.PROMOTION_DOES_NOT');
  expect(problemOf(entry({ entryNumber: 7 }), bagWith({ cart }))).toBeUndefined();
  expect(problemOf(entry(), bagWith({ cart, shop: { features } }))).toBeUndefined();
});

const coupon = { couponId: 'COINS10', value: 10, pointsRequired: 450 };
const coupons = { totalPoints: 710, loyaltyCoupons: [coupon, { couponId: 'COINS20', value: 20, pointsRequired: 800 }] };
const withCoins = [{ voucherType: 'LOYALTY', voucherCode: 'COINS10', code: 'COINS10' }];
const sums = (currency: string) => ({
  subTotal: money(100, currency),
  totalDiscounts: money(20, currency),
  totalTax: money(8, currency),
  totalPriceWithTax: money(88, currency),
  deliveryMode: { code: 'ground-net', deliveryCost: money(0, currency) },
});

test.each<[Edition, string, Known, string[]]>([
  [
    'vka',
    'all',
    { cart: sums('USD') },
    ['SUBTOTAL USD 100', 'DISCOUNT -$20.00', 'SHIPPING Free', 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vka',
    'a member, nothing taken off',
    { cart: { ...sums('USD'), totalDiscounts: money(0) }, user: { loyaltyCustomer: true } },
    ['SUBTOTAL USD 100', "SHIPPING Free for Vell's® Gold Loop™ Members", 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vka',
    'nothing to send',
    {
      entries: [entry({ deliveryMode: { code: 'pickup-in-store' } })],
      cart: { ...sums('USD'), deliveryMode: undefined },
    },
    ['SUBTOTAL USD 100', 'DISCOUNT -$20.00', 'SHIPPING', 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vke',
    'a voucher for coins has a line of its own',
    { cart: { ...sums('EUR'), appliedVouchers: withCoins } },
    ['SUBTOTAL EUR 100', 'DISCOUNT -€10.00', 'LOYALTY VOUCHER -€10.00', 'SHIPPING Free', 'TOTAL EUR 88 Includes VAT'],
  ],
  [
    'vke',
    'nothing but that voucher',
    { cart: { ...sums('EUR'), totalDiscounts: money(10, 'EUR'), appliedVouchers: withCoins } },
    ['SUBTOTAL EUR 100', 'LOYALTY VOUCHER -€10.00', 'SHIPPING Free', 'TOTAL EUR 88 Includes VAT'],
  ],
  [
    'merak',
    'the app writes the amounts',
    { cart: { ...sums('INR'), deliveryMode: { code: 'standard', deliveryCost: {} } } },
    ['SUBTOTAL ₹100.00', 'DISCOUNT -₹20.00', 'SHIPPING Free', 'TOTAL ₹88.00 Inclusive Of GST'],
  ],
])('%s totals: %s', (edition, _case, known, expected) => {
  enter(edition);
  const lines = amountsOf(bagWith(known), tr, coupons);
  const read = lines.map(({ label, value, aside, note }) => [label, value, aside, note].filter(Boolean).join(' '));
  expect(read).toEqual(expected);
});

test.each<[string, Change, Partial<Bag>, number | undefined, number]>([
  ['what may be ordered at once', {}, american({ dcGroupQuantity: 50 }), undefined, 6],
  ['what the warehouse has', {}, american({ dcGroupQuantity: 3 }), undefined, 3],
  ['what the product says while nobody has asked', {}, {}, undefined, 6],
  [
    'what the store has, though the warehouse has none',
    { deliveryPointOfService: store, product: { stock: { stockLevel: 0, stockLevelStatus: 'outOfStock' } as never } },
    american({ viewName: 'BOPIS-GLOBAL-STORE', atcQuantity: 2 }),
    undefined,
    2,
  ],
  ["an edition's own limit", { product: { maxOrderQuantity: 20 } }, {}, 6, 6],
  ['nothing, when it has run out', {}, american({ dcGroupQuantity: 0, atcQuantity: 0 }), undefined, 0],
])('the picker offers %s', (_case, change, known, limit, expected) => {
  const one = entry(change);
  expect(mostOf(one, stockFor(one, bagWith(known)), [one], limit)).toBe(expected);
});

test('an order has a few gift cards at most, whatever their amounts', () => {
  const card = (quantity: number) =>
    entry({ quantity, product: { pdpGroupId: 'PhysicalGiftCard', maxOrderQuantity: 5 } });
  expect(mostOf(card(2), stockFor(card(2), bagWith()), [card(2), card(1)])).toBe(4);
});

test.each<[string, object, object, object]>([
  ['too little in the bag', { subTotal: money(45.2) }, {}, { amountToSpend: 5, offered: [false, false], balance: 710 }],
  ['enough in the bag', { subTotal: money(50) }, {}, { amountToSpend: 0, offered: [true, false], balance: 710 }],
  ['too few coins', { subTotal: money(60) }, { totalPoints: 300 }, { coinsNeeded: 150, offered: [false, false] }],
  [
    'a code has made the bag too cheap',
    { subTotal: money(60), totalPriceWithTax: money(40), appliedVouchers: [{ voucherType: 'PROMOTION' }] },
    {},
    { amountToSpend: 0, offered: [false, false] },
  ],
  [
    'one has no price',
    { subTotal: money(60) },
    { totalPoints: 300, loyaltyCoupons: [coupon, { couponId: 'COINS20', value: 20 }] },
    { coinsNeeded: 150, offered: [false, false] },
  ],
  [
    'none has a price',
    { subTotal: money(60) },
    { loyaltyCoupons: [{ couponId: 'COINS20', value: 20 }] },
    { coinsNeeded: Number.POSITIVE_INFINITY },
  ],
  ['one is chosen', { subTotal: money(60), appliedVouchers: withCoins }, {}, { selected: coupon, balance: 260 }],
  [
    'one is chosen, and the bag has become too cheap',
    { subTotal: money(40), appliedVouchers: withCoins },
    {},
    { selected: coupon, offered: [true, false] },
  ],
  [
    'it costs all coins',
    { subTotal: money(60), appliedVouchers: withCoins },
    { totalPoints: 450 },
    { selected: coupon, balance: 450 },
  ],
])('coins: %s', (_case, cart, change, expected) => {
  const { isOffered, ...found } = coinsOf({ coupons: { ...coupons, ...change }, threshold: 50, cart });
  expect({ ...found, offered: coupons.loyaltyCoupons.map(isOffered) }).toMatchObject(expected);
});

test('a free gift has run out when the warehouse has none, whatever a store has', () => {
  const gift = entry({ freeGift: true });
  const places = (...levels: Availability['atcStatus'][]) =>
    bagWith({ availabilities: levels.map((atcStatus) => ({ itemName: code, atcStatus })) });
  expect(hasRunOut(gift, places('In Stock', 'Out of Stock'))).toBe(false);
  expect(hasRunOut(gift, places('Out of Stock', 'In Stock'))).toBe(true);
});
