import type { Availability } from '@/commerce/availability';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { createReduxStore } from '@/store';
import { bagEdition } from '../editions';
import { type Bag, readBag } from './bag';
import { getCoinOffers } from './coins';
import { getEntryStock, getMaxQuantity, isGiftOutOfStock } from './stock';
import { getBagAmounts } from './totals';

type Edition = 'vka' | 'vke' | 'merak';
const switchToEdition = (edition: Edition) => enterEnvironment(`${edition}_local`);
afterEach(() => switchToEdition('vka'));

const code = '1000000010S';
const createPrice = (value: number, currencyIso = 'USD') => ({
  value,
  currencyIso,
  formattedValue: `${currencyIso} ${value}`,
});
const pickupStore = { name: '1101', displayName: 'Market Street' };

type EntryOverrides = Omit<Partial<CartEntry>, 'product' | 'deliveryPointOfService'> & {
  product?: Partial<CartEntry['product']>;
  deliveryPointOfService?: object;
};
const createEntry = ({ product, ...more }: EntryOverrides = {}) =>
  ({
    entryNumber: 0,
    quantity: 1,
    product: { code, stock: { stockLevel: 9, stockLevelStatus: 'inStock' }, maxOrderQuantity: 6, ...product },
    ...more,
  }) as CartEntry;

type BagOverrides = { cart?: object; shop?: object; user?: object } & Partial<Omit<Bag, 'cart' | 'shop' | 'user'>>;
function createBag({ cart, shop, user, ...more }: BagOverrides = {}): Bag {
  const features = [{ feature: 'EnablePreOrder', enabled: true }];
  const bag = readBag(createReduxStore({ baseStore: { data: { features } } }).getState());
  return {
    ...bag,
    ...more,
    cart: { ...bag.cart, ...cart },
    shop: { ...bag.shop, ...shop },
    user: { ...bag.user, ...user },
  };
}

const createNumberedEntry = (entryNumber: number, more: EntryOverrides = {}) => createEntry({ entryNumber, ...more });

test.each<[Edition, CartEntry[], object]>([
  [
    'vka',
    [
      createNumberedEntry(0),
      createNumberedEntry(1, { deliveryPointOfService: pickupStore }),
      createNumberedEntry(2),
      createNumberedEntry(990, { freeGift: true }),
      createNumberedEntry(995),
    ],
    { ship: [2, 0, 990], pickup: [1] },
  ],
  ['vka', [createNumberedEntry(1, { deliveryMode: { code: 'pickup-in-store' } })], { pickup: [1] }],
  ['vke', [createNumberedEntry(0), createNumberedEntry(3), createNumberedEntry(1)], { ship: [3, 1, 0] }],
  [
    'merak',
    [createNumberedEntry(0), createNumberedEntry(1, { quantity: 3 }), createNumberedEntry(2, { quantity: 2 })],
    { ship: [1, 2, 0] },
  ],
  ['merak', [], {}],
])('%s: the entries are grouped and sorted as the edition requires', (edition, entries, expected) => {
  switchToEdition(edition);
  const groups = bagEdition().groups(entries);
  const numbers = groups.map(({ name, entries }) => [name, entries.map(({ entryNumber }) => entryNumber)]);
  expect(Object.fromEntries(numbers)).toEqual(expected);
});

const createAmericanStock = (more: Partial<Availability> = {}) => ({
  availabilities: [{ itemName: code, dcGroupQuantity: 5, atcQuantity: 5, ...more }],
});
const createEuropeanStock = (more: Partial<Availability> = {}) => ({
  availabilities: [{ sku: code, dcGroupQuantity: 5, atcQuantity: 5, requestedQuantity: 1, ...more }],
});
const createFailedReservation = (more: object = {}, skipRequest = false) => ({
  reservationDetails: {
    skipRequest,
    expiredAt: 0,
    reservationItems: [{ id: code, isAllocated: false, ...more }],
  } as never,
});
const shopWithShipFromStore = { shop: { isSfsEligible: true } };
const rejectedAddress = { cart: { deliveryAddress: { line1: 'Nowhere 1', avsVerified: false } } };
const uncheckedAddress = { cart: { deliveryAddress: { line1: 'Main St 1' } } };
const onlyInStores = { dcGroupQuantity: 0, atcQuantity: 3 };
const preOrderFields = { preOrder: true };
const createStockInTransit = (totalInTransitQuantity: number) =>
  createAmericanStock({ futureInventory: { totalInTransitQuantity } });

test.each<[Edition, string, EntryOverrides, BagOverrides, string | undefined]>([
  ['vka', 'enough', {}, createAmericanStock(), undefined],
  ['vka', 'none left', {}, createAmericanStock({ atcQuantity: 0 }), 'ITEM_OUT_OF_STOCK!'],
  ['vka', 'unknown to the warehouse', { product: { code: '2' } }, createAmericanStock(), 'ITEM_OUT_OF_STOCK!'],
  ['vka', 'a gift card', { product: { code: '2', pdpGroupId: 'PhysicalGiftCard' } }, createAmericanStock(), undefined],
  ['vka', 'the stock could not be checked', {}, { availabilities: [{ skipRequest: true }] }, undefined],
  ['vka', 'too few', { quantity: 6 }, createAmericanStock(), 'QUANTITY_NOT_AVAILABLE_SHIP!'],
  [
    'vka',
    'too few in the store',
    { quantity: 6, deliveryPointOfService: pickupStore },
    createAmericanStock({ viewConfiguration: 'Vells-BOPIS' }),
    'QUANTITY_NOT_AVAILABLE_STORE!',
  ],
  [
    'vka',
    'sold to others just before the reservation',
    {},
    { ...createAmericanStock(), ...createFailedReservation() },
    'ITEM_OUT_OF_STOCK!',
  ],
  [
    'vka',
    'not reserved, because the shop needs no reservation',
    {},
    { ...createAmericanStock(), ...createFailedReservation({}, true) },
    undefined,
  ],
  [
    'vka',
    'shipped by a store to a rejected address',
    {},
    { ...createAmericanStock(onlyInStores), ...rejectedAddress },
    'UNVERIFIED_ADDRESS_ITEM',
  ],
  [
    'vka',
    'shipped by a store to an unchecked address',
    {},
    { ...createAmericanStock(onlyInStores), ...uncheckedAddress },
    undefined,
  ],
  ['vka', 'enough on its way to the warehouse', { product: preOrderFields }, createStockInTransit(5), undefined],
  [
    'vka',
    'nothing on its way to the warehouse',
    { product: preOrderFields },
    createStockInTransit(0),
    'ITEM_OUT_OF_STOCK!',
  ],
  ['vke', 'enough', {}, createEuropeanStock(), undefined],
  ['vke', 'none left', {}, createEuropeanStock({ atcQuantity: 0 }), 'OUT_OF_STOCK_MESSAGE!'],
  [
    'vke',
    'the last one, which is reserved for this bag',
    {},
    createEuropeanStock({ atcQuantity: 0, inStockPlusAllocatedQuantity: 1 }),
    undefined,
  ],
  [
    'vke',
    'too few, so the quantity was lowered',
    {},
    createEuropeanStock({ atcQuantity: 1, requestedQuantity: 2 }),
    'LOW_QUANTITY',
  ],
  [
    'vke',
    'shipped by a store to a rejected address',
    {},
    {
      ...createEuropeanStock(onlyInStores),
      ...rejectedAddress,
      shop: { ...shopWithShipFromStore.shop, avsFlag: true },
    },
    'UNVERIFIED_ADDRESS_ITEM',
  ],
  [
    'vke',
    'shipped by a store, in a shop that checks no addresses',
    {},
    { ...createEuropeanStock(onlyInStores), ...rejectedAddress, ...shopWithShipFromStore },
    undefined,
  ],
  [
    'vke',
    'sold to others just before the reservation',
    {},
    { ...createEuropeanStock(), ...createFailedReservation() },
    'OUT_OF_STOCK_MESSAGE!',
  ],
  [
    'vke',
    'reservation released when the checkout closed',
    {},
    {
      ...createEuropeanStock(),
      ...shopWithShipFromStore,
      reservationDetails: { skipRequest: true, reservationItems: [] } as never,
    },
    undefined,
  ],
  ['merak', 'not reserved yet', {}, {}, undefined],
  ['merak', 'none left', {}, createFailedReservation({ orderedQuantity: '1', availableQty: '0' }), 'ITEM_OUT_OF_STOCK'],
  [
    'merak',
    'too few',
    { quantity: 10 },
    createFailedReservation({ orderedQuantity: '10', availableQty: '9' }),
    'QUANTITY_NOT_AVAILABLE_SHIP',
  ],
  [
    'merak',
    'quantity lowered since the reservation',
    { quantity: 9 },
    createFailedReservation({ orderedQuantity: '10', availableQty: '9' }),
    undefined,
  ],
  [
    'merak',
    'quantities are compared as numbers, not as texts',
    { quantity: 2 },
    createFailedReservation({ orderedQuantity: '2', availableQty: '10' }),
    undefined,
  ],
])('%s: the problem that the bag shows for an entry: %s', (edition, _case, change, bagOverrides, expected) => {
  switchToEdition(edition);
  const problem = bagEdition().findProblem(createEntry(change), createBag(bagOverrides));
  const name = problem && String(problem.text).split('.').pop();
  expect(name && name + (problem?.blocks ? '!' : '')).toBe(expected);
});

test('an entry without a promotion says so, unless the shop shows the savings of each entry', () => {
  const cart = { appliedProductPromotions: [{ consumedEntries: [{ orderEntryNumber: 7 }] }] };
  const features = [{ feature: 'CartPromoCarousel', enabled: true, versionSupported: '5.0.0' }];
  const { findProblem } = bagEdition();
  expect(findProblem(createEntry(), createBag({ cart }))?.text).toBe('Bag.PROMOTION_DOES_NOT');
  expect(findProblem(createEntry({ entryNumber: 7 }), createBag({ cart }))).toBeUndefined();
  expect(findProblem(createEntry(), createBag({ cart, shop: { features } }))).toBeUndefined();
});

const coupon = { couponId: 'COINS10', value: 10, pointsRequired: 450 };
const coupons = { totalPoints: 710, loyaltyCoupons: [coupon, { couponId: 'COINS20', value: 20, pointsRequired: 800 }] };
const coinVouchers = [{ voucherType: 'LOYALTY', voucherCode: 'COINS10', code: 'COINS10' }];
const createCartAmounts = (currency: string) => ({
  subTotal: createPrice(100, currency),
  totalDiscounts: createPrice(20, currency),
  totalTax: createPrice(8, currency),
  totalPriceWithTax: createPrice(88, currency),
  deliveryMode: { code: 'ground-net', deliveryCost: createPrice(0, currency) },
});

test.each<[Edition, string, BagOverrides, string[]]>([
  [
    'vka',
    'all',
    { cart: createCartAmounts('USD') },
    ['SUBTOTAL USD 100', 'DISCOUNT -$20.00', 'SHIPPING Free', 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vka',
    'a member, without a discount',
    { cart: { ...createCartAmounts('USD'), totalDiscounts: createPrice(0) }, user: { loyaltyCustomer: true } },
    ['SUBTOTAL USD 100', "SHIPPING Free for Vell's® Gold Loop™ Members", 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vka',
    'nothing to ship but a free gift',
    {
      entries: [createEntry({ deliveryMode: { code: 'pickup-in-store' } }), createEntry({ freeGift: true })],
      cart: { ...createCartAmounts('USD'), deliveryMode: undefined },
    },
    ['SUBTOTAL USD 100', 'DISCOUNT -$20.00', 'ESTIMATED TAX USD 8', 'TOTAL USD 88'],
  ],
  [
    'vke',
    'a bag without an address',
    { cart: { ...createCartAmounts('EUR'), totalDiscounts: undefined, deliveryMode: undefined } },
    ['SUBTOTAL EUR 100', 'SHIPPING Calculated at checkout', 'TOTAL EUR 88 Includes VAT'],
  ],
  [
    'vke',
    'a coin voucher has its own line',
    { cart: { ...createCartAmounts('EUR'), appliedVouchers: coinVouchers } },
    ['SUBTOTAL EUR 100', 'DISCOUNT -€10.00', 'LOYALTY VOUCHER -€10.00', 'SHIPPING Free', 'TOTAL EUR 88 Includes VAT'],
  ],
  [
    'vke',
    'a coin voucher as the only discount',
    { cart: { ...createCartAmounts('EUR'), totalDiscounts: createPrice(10, 'EUR'), appliedVouchers: coinVouchers } },
    ['SUBTOTAL EUR 100', 'LOYALTY VOUCHER -€10.00', 'SHIPPING Free', 'TOTAL EUR 88 Includes VAT'],
  ],
  [
    'merak',
    'the app formats the amounts',
    { cart: { ...createCartAmounts('INR'), deliveryMode: { code: 'standard', deliveryCost: {} } } },
    ['SUBTOTAL ₹100.00', 'DISCOUNT -₹20.00', 'SHIPPING Free', 'TOTAL ₹88.00 Inclusive Of GST'],
  ],
])('%s: the lines of the summary: %s', (edition, _case, bagOverrides, expected) => {
  switchToEdition(edition);
  const lines = getBagAmounts(createBag(bagOverrides), tr, coupons);
  const lineTexts = lines.map(({ label, value, textInBrackets, note }) =>
    [label, value, textInBrackets, note].filter(Boolean).join(' '),
  );
  expect(lineTexts).toEqual(expected);
});

test.each<[string, EntryOverrides, Partial<Bag>, number | undefined, number]>([
  ['the maximum of the product', {}, createAmericanStock({ dcGroupQuantity: 50 }), undefined, 6],
  ['the stock of the warehouse', {}, createAmericanStock({ dcGroupQuantity: 3 }), undefined, 3],
  ['the stock in the product record, if the stock was not checked', {}, {}, undefined, 6],
  [
    'the stock of the store for a pickup, even if the warehouse has none',
    {
      deliveryPointOfService: pickupStore,
      product: { stock: { stockLevel: 0, stockLevelStatus: 'outOfStock' } as never },
    },
    createAmericanStock({ viewName: 'BOPIS-GLOBAL-STORE', atcQuantity: 2 }),
    undefined,
    2,
  ],
  ["the edition's limit", { product: { maxOrderQuantity: 20 } }, {}, 6, 6],
  ['0 if the product is out of stock', {}, createAmericanStock({ dcGroupQuantity: 0, atcQuantity: 0 }), undefined, 0],
])('the highest quantity that the shopper can choose is %s', (_case, change, bagOverrides, limit, expected) => {
  const entry = createEntry(change);
  expect(getMaxQuantity(entry, getEntryStock(entry, createBag(bagOverrides)), [entry], limit)).toBe(expected);
});

test('the maximum for gift cards counts all gift cards in the bag, whatever their amounts', () => {
  const card = (quantity: number) =>
    createEntry({ quantity, product: { pdpGroupId: 'PhysicalGiftCard', maxOrderQuantity: 5 } });
  expect(getMaxQuantity(card(2), getEntryStock(card(2), createBag()), [card(2), card(1)])).toBe(4);
});

test.each<[string, object, object, object]>([
  [
    'too little in the bag',
    { subTotal: createPrice(45.2) },
    {},
    { amountToSpend: 5, offered: [false, false], balance: 710 },
  ],
  ['enough in the bag', { subTotal: createPrice(50) }, {}, { amountToSpend: 0, offered: [true, false], balance: 710 }],
  ['too few coins', { subTotal: createPrice(60) }, { totalPoints: 300 }, { coinsNeeded: 150, offered: [false, false] }],
  [
    'a promotion code has lowered the total too much',
    { subTotal: createPrice(60), totalPriceWithTax: createPrice(40), appliedVouchers: [{ voucherType: 'PROMOTION' }] },
    {},
    { amountToSpend: 0, offered: [false, false] },
  ],
  [
    'one voucher has no price',
    { subTotal: createPrice(60) },
    { totalPoints: 300, loyaltyCoupons: [coupon, { couponId: 'COINS20', value: 20 }] },
    { coinsNeeded: 150, offered: [false, false] },
  ],
  [
    'no voucher has a price',
    { subTotal: createPrice(60) },
    { loyaltyCoupons: [{ couponId: 'COINS20', value: 20 }] },
    { coinsNeeded: Number.POSITIVE_INFINITY },
  ],
  [
    'a voucher is applied',
    { subTotal: createPrice(60), appliedVouchers: coinVouchers },
    {},
    { selected: coupon, balance: 260 },
  ],
  [
    'a voucher is applied, and the subtotal is now too low',
    { subTotal: createPrice(40), appliedVouchers: coinVouchers },
    {},
    { selected: coupon, offered: [true, false] },
  ],
  [
    'the applied voucher costs all coins',
    { subTotal: createPrice(60), appliedVouchers: coinVouchers },
    { totalPoints: 450 },
    { selected: coupon, balance: 450 },
  ],
])('which coin vouchers the member can choose: %s', (_case, cart, change, expected) => {
  const { isOffered, ...offers } = getCoinOffers({ coupons: { ...coupons, ...change }, threshold: 50, cart });
  expect({ ...offers, offered: coupons.loyaltyCoupons.map(isOffered) }).toMatchObject(expected);
});

test('a free gift is out of stock if the warehouse has none, even if a store has some', () => {
  const gift = createEntry({ freeGift: true });
  const places = (...levels: Availability['atcStatus'][]) =>
    createBag({ availabilities: levels.map((atcStatus) => ({ itemName: code, atcStatus })) });
  expect(isGiftOutOfStock(gift, places('In Stock', 'Out of Stock'))).toBe(false);
  expect(isGiftOutOfStock(gift, places('Out of Stock', 'In Stock'))).toBe(true);
});
