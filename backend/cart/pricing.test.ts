import { type Offer, offers } from '../catalogue/offers.ts';
import { seededInteger, seededPick } from '../random.ts';
import { type PricedBag, priceBag, splitByWeight } from './pricing.ts';

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0);

test.each([
  [100, [1, 1, 1], [34, 33, 33]],
  [1, [5, 5], [1, 0]],
  [0, [3, 4], [0, 0]],
  [999, [0, 0], [0, 0]],
])('%i cents are split by the weights %j into whole cents', (amount, weights, parts) => {
  expect(splitByWeight(amount, weights)).toEqual(parts);
});

const shirtLine = { unit: 5000, quantity: 1, isExempt: false, tax: 0 };
const shirtBag: PricedBag = {
  country: 'US',
  lines: [shirtLine],
  offers: [],
  delivery: { cost: 750, isStandard: true },
};
const findOffers = (code: string) => offers.filter((offer) => offer.code === code);

const cases: [string, Partial<PricedBag>, Partial<ReturnType<typeof priceBag>>][] = [
  ['a bag without offers has the full price', {}, { subTotal: 5000, delivery: 750, total: 5750 }],
  [
    'an offer does not apply below its minimum sum',
    { offers: findOffers('spend-150') },
    { orderDiscounts: 0, total: 5750 },
  ],
  [
    'an offer applies from its minimum sum on',
    { lines: [{ ...shirtLine, quantity: 3 }], offers: findOffers('spend-150') },
    { orderDiscounts: 2000, total: 13_750 },
  ],
  [
    'two T-shirts are reduced, other products are not',
    { lines: [{ ...shirtLine, garment: 'tee', quantity: 2 }, shirtLine], offers: findOffers('tees-20') },
    { productDiscounts: 2000, total: 13_750 },
  ],
  [
    'a gift card is not reduced or taxed, and does not count for offers',
    { lines: [{ ...shirtLine, unit: 20_000, isExempt: true, tax: 1000 }], offers: findOffers('spend-150') },
    { orderDiscounts: 0, tax: 0, total: 20_750 },
  ],
  [
    'an offer makes standard delivery free',
    { lines: [{ ...shirtLine, quantity: 2 }], offers: findOffers('free-shipping') },
    { delivery: 0, total: 10_000 },
  ],
  [
    'fast delivery never becomes free',
    {
      lines: [{ ...shirtLine, quantity: 2 }],
      offers: findOffers('free-shipping'),
      delivery: { cost: 2500, isStandard: false },
    },
    { delivery: 2500 },
  ],
  [
    'tax is calculated after the discount',
    { lines: [{ ...shirtLine, quantity: 3, tax: 875 }], offers: findOffers('spend-150') },
    { tax: 1138, total: 14_888 },
  ],
  ['a gift card pays no more than the total', { giftCard: 9999 }, { total: 5750, paidByGiftCard: 5750 }],
  [
    'in India, the discount is in rupees',
    { country: 'IN', lines: [{ ...shirtLine, unit: 800_000 }], offers: findOffers('spend-150') },
    { orderDiscounts: 100_000 },
  ],
];

test.each(cases)('%s', (_, basket, expected) => {
  expect(priceBag({ ...shirtBag, ...basket })).toMatchObject(expected);
});

test('the amounts of 500 random bags add up to the cent', () => {
  for (let n = 0; n < 500; n++) {
    const draw = (least: number, most: number, seed: string) => seededInteger(least, most, `${n} ${seed}`);
    const basket: PricedBag = {
      country: seededPick(['US', 'CA', 'DE', 'IN'] as const, `${n} country`),
      lines: Array.from({ length: draw(1, 7, 'lines') }, (_, i) => ({
        unit: draw(1, 30_000, `unit ${i}`),
        quantity: draw(1, 6, `quantity ${i}`),
        garment: seededPick(['tee', 'trousers'] as const, `${n} garment ${i}`),
        isExempt: draw(0, 5, `exempt ${i}`) === 0,
        tax: seededPick([0, 600, 875, 1498], `${n} tax ${i}`),
      })),
      offers: offers.filter((_: Offer, i) => draw(0, 1, `offer ${i}`)),
      delivery: seededPick(
        [undefined, { cost: 750, isStandard: true }, { cost: 2500, isStandard: false }],
        `${n} delivery`,
      ),
      giftCard: draw(0, 1, 'card') * draw(0, 60_000, 'balance'),
    };
    const { lines, ...quote } = priceBag(basket);
    expect(quote.subTotal).toBe(sum(lines.map(({ total }) => total)));
    expect(quote.productDiscounts).toBe(sum(lines.map(({ productDiscount }) => productDiscount)));
    expect(quote.orderDiscounts).toBe(sum(lines.map(({ orderDiscount }) => orderDiscount)));
    expect(quote.tax).toBe(sum(lines.map(({ tax }) => tax)));
    expect(quote.total).toBe(
      quote.subTotal - quote.productDiscounts - quote.orderDiscounts + quote.delivery + quote.tax,
    );
    for (const { total, productDiscount, orderDiscount } of lines) {
      expect(total - productDiscount - orderDiscount).toBeGreaterThanOrEqual(0);
    }
    for (const amount of [...Object.values(quote)].filter((value) => typeof value === 'number')) {
      expect(Number.isInteger(amount) && amount >= 0).toBe(true);
    }
    expect(quote.paidByGiftCard).toBeLessThanOrEqual(quote.total);
  }
});
