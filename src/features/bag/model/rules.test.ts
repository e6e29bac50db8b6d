import type { Availability } from '@/commerce/availability';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { openStore } from '@/store';
import { bagEdition } from '../editions';
import { type Bag, readBag } from './bag';
import { getCoinOffers } from './coins';
import { getEntryStock, getMaxQuantity, isGiftOutOfStock } from './stock';
import { getBagAmounts } from './totals';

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
])('%s: the entries are grouped and sorted as the edition requires', (edition, entries, expected) => {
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
  ['vka', 'the stock could not be checked', {}, { availabilities: [{ skipRequest: true }] }, undefined],
  ['vka', 'too few', { quantity: 6 }, american(), 'QUANTITY_NOT_AVAILABLE_SHIP!'],
  [
    'vka',
    'too few in the store',
    { quantity: 6, deliveryPointOfService: store },
    american({ viewConfiguration: 'Vells-BOPIS' }),
    'QUANTITY_NOT_AVAILABLE_STORE!',
  ],
  ['vka', 'sold to others just before the reservation', {}, { ...american(), ...reserved() }, 'ITEM_OUT_OF_STOCK!'],
  [
    'vka',
    'not reserved, because the shop needs no reservation',
    {},
    { ...american(), ...reserved({}, true) },
    undefined,
  ],
  [
    'vka',
    'shipped by a store to a rejected address',
    {},
    { ...american(onlyInStores), ...someAddress },
    'UNVERIFIED_ADDRESS_ITEM',
  ],
  [
    'vka',
    'shipped by a store to an unchecked address',
    {},
    { ...american(onlyInStores), ...uncheckedAddress },
    undefined,
  ],
  ['vka', 'enough on its way to the warehouse', { product: ahead }, sellsAhead(5), undefined],
  ['vka', 'nothing on its way to the warehouse', { product: ahead }, sellsAhead(0), 'ITEM_OUT_OF_STOCK!'],
  ['vke', 'enough', {}, european(), undefined],
  ['vke', 'none left', {}, european({ atcQuantity: 0 }), 'OUT_OF_STOCK_MESSAGE!'],
  [
    'vke',
    'the last one, which is reserved for this bag',
    {},
    european({ atcQuantity: 0, inStockPlusAllocatedQuantity: 1 }),
    undefined,
  ],
  [
    'vke',
    'too few, so the quantity was lowered',
    {},
    european({ atcQuantity: 1, requestedQuantity: 2 }),
    'LOW_QUANTITY',
  ],
  [
    'vke',
    'shipped by a store to a rejected address',
    {},
    { ...european(onlyInStores), ...someAddress, shop: { ...isSfsEligible.shop, avsFlag: true } },
    'UNVERIFIED_ADDRESS_ITEM',
  ],
  [
    'vke',
    'shipped by a store, in a shop that checks no addresses',
    {},
    { ...european(onlyInStores), ...someAddress, ...isSfsEligible },
    undefined,
  ],
  ['vke', 'sold to others just before the reservation', {}, { ...european(), ...reserved() }, 'OUT_OF_STOCK_MESSAGE!'],
  [
    'vke',
    'reservation released when the checkout closed',
    {},
    { ...european(), ...isSfsEligible, reservationDetails: { skipRequest: true, reservationItems: [] } as never },
    undefined,
  ],
  ['merak', 'not reserved yet', {}, {}, undefined],
  ['merak', 'none left', {}, reserved({ orderedQuantity: '1', availableQty: '0' }), 'ITEM_OUT_OF_STOCK'],
  [
    'merak',
    'too few',
    { quantity: 10 },
    reserved({ orderedQuantity: '10', availableQty: '9' }),
    'QUANTITY_NOT_AVAILABLE_SHIP',
  ],
  [
    'merak',
    'quantity lowered since the reservation',
    { quantity: 9 },
    reserved({ orderedQuantity: '10', availableQty: '9' }),
    undefined,
  ],
  [
    'merak',
    'quantities are compared as numbers, not as texts',
    { quantity: 2 },
    reserved({ orderedQuantity: '2', availableQty: '10' }),
    undefined,
  ],
])('%s: %s', (edition, _case, change, known, expected) => {
  enter(edition);
  const problem = bagEdition().findProblem(entry(change), bagWith(known));
  const name = problem && String(problem.text).split('.').pop();
  expect(name && name + (problem?.blocks ? '!' : '')).toBe(expected);
});

test('an entry without a promotion says so, unless the shop shows the savings of each entry', () => {
  const cart = { appliedProductPromotions: [{ consumedEntries: [{ orderEntryNumber: 7 }] }] };
  const features = [{ feature: 'CartPromoCarousel', enabled: true, versionSupported: '5.0.0' }];
  const { findProblem } = bagEdition();
  expect(findProblem(entry(), bagWith({ cart }))?.text).toBe('Bag.PROMOTION_DOES_NOT');
  expect(findProblem(entry({ entryNumber: 7 }), bagWith({ cart }))).toBeUndefined();
  expect(findProblem(entry(), bagWith({ cart, shop: { features } }))).toBeUndefined();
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
    'a member, without a discount',
    { cart: { ...sums('USD'), totalDiscounts: money(0) }, user: { loyaltyCustomer: true } },
    ['SUBTOTAL USD 100', "SHIPPING Free for Vell's® Gold Loop™ Members", 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vka',
    'nothing to ship',
    {
      entries: [entry({ deliveryMode: { code: 'pickup-in-store' } })],
      cart: { ...sums('USD'), deliveryMode: undefined },
    },
    ['SUBTOTAL USD 100', 'DISCOUNT -$20.00', 'SHIPPING', 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vke',
    'a coin voucher has its own line',
    { cart: { ...sums('EUR'), appliedVouchers: withCoins } },
    ['SUBTOTAL EUR 100', 'DISCOUNT -€10.00', 'LOYALTY VOUCHER -€10.00', 'SHIPPING Free', 'TOTAL EUR 88 Includes VAT'],
  ],
  [
    'vke',
    'a coin voucher as the only discount',
    { cart: { ...sums('EUR'), totalDiscounts: money(10, 'EUR'), appliedVouchers: withCoins } },
    ['SUBTOTAL EUR 100', 'LOYALTY VOUCHER -€10.00', 'SHIPPING Free', 'TOTAL EUR 88 Includes VAT'],
  ],
  [
    'merak',
    'the app formats the amounts',
    { cart: { ...sums('INR'), deliveryMode: { code: 'standard', deliveryCost: {} } } },
    ['SUBTOTAL ₹100.00', 'DISCOUNT -₹20.00', 'SHIPPING Free', 'TOTAL ₹88.00 Inclusive Of GST'],
  ],
])('%s totals: %s', (edition, _case, known, expected) => {
  enter(edition);
  const lines = getBagAmounts(bagWith(known), tr, coupons);
  const read = lines.map(({ label, value, aside, note }) => [label, value, aside, note].filter(Boolean).join(' '));
  expect(read).toEqual(expected);
});

test.each<[string, Change, Partial<Bag>, number | undefined, number]>([
  ['the maximum of the product', {}, american({ dcGroupQuantity: 50 }), undefined, 6],
  ['the stock of the warehouse', {}, american({ dcGroupQuantity: 3 }), undefined, 3],
  ['the stock in the product record, if the stock was not checked', {}, {}, undefined, 6],
  [
    'the stock of the store for a pickup, even if the warehouse has none',
    { deliveryPointOfService: store, product: { stock: { stockLevel: 0, stockLevelStatus: 'outOfStock' } as never } },
    american({ viewName: 'BOPIS-GLOBAL-STORE', atcQuantity: 2 }),
    undefined,
    2,
  ],
  ["the edition's limit", { product: { maxOrderQuantity: 20 } }, {}, 6, 6],
  ['0 if the product is out of stock', {}, american({ dcGroupQuantity: 0, atcQuantity: 0 }), undefined, 0],
])('the highest quantity that the shopper can choose is %s', (_case, change, known, limit, expected) => {
  const one = entry(change);
  expect(getMaxQuantity(one, getEntryStock(one, bagWith(known)), [one], limit)).toBe(expected);
});

test('the maximum for gift cards counts all gift cards in the bag, whatever their amounts', () => {
  const card = (quantity: number) =>
    entry({ quantity, product: { pdpGroupId: 'PhysicalGiftCard', maxOrderQuantity: 5 } });
  expect(getMaxQuantity(card(2), getEntryStock(card(2), bagWith()), [card(2), card(1)])).toBe(4);
});

test.each<[string, object, object, object]>([
  ['too little in the bag', { subTotal: money(45.2) }, {}, { amountToSpend: 5, offered: [false, false], balance: 710 }],
  ['enough in the bag', { subTotal: money(50) }, {}, { amountToSpend: 0, offered: [true, false], balance: 710 }],
  ['too few coins', { subTotal: money(60) }, { totalPoints: 300 }, { coinsNeeded: 150, offered: [false, false] }],
  [
    'a promotion code has lowered the total too much',
    { subTotal: money(60), totalPriceWithTax: money(40), appliedVouchers: [{ voucherType: 'PROMOTION' }] },
    {},
    { amountToSpend: 0, offered: [false, false] },
  ],
  [
    'one voucher has no price',
    { subTotal: money(60) },
    { totalPoints: 300, loyaltyCoupons: [coupon, { couponId: 'COINS20', value: 20 }] },
    { coinsNeeded: 150, offered: [false, false] },
  ],
  [
    'no voucher has a price',
    { subTotal: money(60) },
    { loyaltyCoupons: [{ couponId: 'COINS20', value: 20 }] },
    { coinsNeeded: Number.POSITIVE_INFINITY },
  ],
  ['a voucher is applied', { subTotal: money(60), appliedVouchers: withCoins }, {}, { selected: coupon, balance: 260 }],
  [
    'a voucher is applied, and the subtotal is now too low',
    { subTotal: money(40), appliedVouchers: withCoins },
    {},
    { selected: coupon, offered: [true, false] },
  ],
  [
    'the applied voucher costs all coins',
    { subTotal: money(60), appliedVouchers: withCoins },
    { totalPoints: 450 },
    { selected: coupon, balance: 450 },
  ],
])('coins: %s', (_case, cart, change, expected) => {
  const { isOffered, ...found } = getCoinOffers({ coupons: { ...coupons, ...change }, threshold: 50, cart });
  expect({ ...found, offered: coupons.loyaltyCoupons.map(isOffered) }).toMatchObject(expected);
});

test('a free gift is out of stock if the warehouse has none, even if a store has some', () => {
  const gift = entry({ freeGift: true });
  const places = (...levels: Availability['atcStatus'][]) =>
    bagWith({ availabilities: levels.map((atcStatus) => ({ itemName: code, atcStatus })) });
  expect(isGiftOutOfStock(gift, places('In Stock', 'Out of Stock'))).toBe(false);
  expect(isGiftOutOfStock(gift, places('Out of Stock', 'In Stock'))).toBe(true);
});
