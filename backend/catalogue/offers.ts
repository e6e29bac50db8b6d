import type { Promotion } from '../../src/records/cart.ts';
import { type CountryCode, countries } from '../countries.ts';
import { translate } from '../languages/languages.ts';
import { signIns } from '../members/seeds.ts';
import { formatWholeAmount } from '../money.ts';
import type { Garment } from './productLines.ts';

/** Amounts are in US cents. For other currencies, they are converted and rounded to whole units. */
export type Offer = {
  code: string;
  title: string;
  /**
   * "product" reduces each matching product, "order" reduces the whole order, "shipping" makes standard delivery free,
   * and "gift" adds a free product.
   */
  kind: 'product' | 'order' | 'shipping' | 'gift';
  percent?: number;
  amount?: number;
  /** What the shopper must buy: a minimum sum, or a number of products of one kind. */
  minimumSum?: number;
  minimumQuantity?: number;
  garment?: Garment;
  /** The code that the shopper enters. Offers without a code apply automatically. */
  voucher?: string;
  isSingleUse?: boolean;
  hasExpired?: boolean;
  /** True: only for members of the loyalty programme. False: only for other shoppers. Absent: for all shoppers. */
  forLoyaltyMembers?: boolean;
  /** The e-mail address of the only member who can use the offer. */
  onlyFor?: string;
  /**
   * The price in coins. European members buy such a voucher with coins from the loyalty service, and cannot enter its
   * code.
   */
  coins?: number;
};

/** Product offers apply first, then all others, each group from top to bottom. */
export const offers: Offer[] = [
  {
    code: 'tees-20',
    title: '20% off 2 or more tees',
    kind: 'product',
    percent: 20,
    minimumQuantity: 2,
    garment: 'tee',
  },
  { code: 'spend-150', title: '$20 off $150+', kind: 'order', amount: 2000, minimumSum: 15_000 },
  {
    code: 'free-shipping',
    title: 'Free standard shipping from $75',
    kind: 'shipping',
    minimumSum: 7500,
    forLoyaltyMembers: false,
  },
  { code: 'loyal-shipping', title: 'Free standard shipping for members', kind: 'shipping', forLoyaltyMembers: true },
  {
    code: 'welcome',
    title: '15% off your first order',
    kind: 'order',
    percent: 15,
    voucher: 'WELCOME15',
    isSingleUse: true,
  },
  {
    code: 'save-10',
    title: '$10 off $50+',
    kind: 'order',
    amount: 1000,
    minimumSum: 5000,
    voucher: 'SAVE10',
  },
  { code: 'ship-free', title: 'Free standard shipping', kind: 'shipping', voucher: 'SHIPFREE' },
  {
    code: 'free-tote',
    title: 'A free tote bag with orders of $100 or more',
    kind: 'gift',
    minimumSum: 10_000,
    voucher: 'TOTEBAG',
  },
  {
    code: 'member-25',
    title: 'Your birthday treat: 25% off',
    kind: 'order',
    percent: 25,
    voucher: 'BIRTHDAY25',
    isSingleUse: true,
    onlyFor: signIns.regular.uid,
  },
  {
    code: 'denim-10',
    title: '10% off for a friend of denim',
    kind: 'order',
    percent: 10,
    voucher: 'DENIM10',
    isSingleUse: true,
    onlyFor: signIns.european.uid,
  },
  {
    code: 'coins-5',
    title: '$5 off for coins',
    kind: 'order',
    amount: 500,
    minimumSum: 5000,
    voucher: 'COINS5',
    coins: 250,
  },
  {
    code: 'coins-10',
    title: '$10 off for coins',
    kind: 'order',
    amount: 1000,
    minimumSum: 5000,
    voucher: 'COINS10',
    coins: 450,
  },
  {
    code: 'coins-20',
    title: '$20 off for coins',
    kind: 'order',
    amount: 2000,
    minimumSum: 5000,
    voucher: 'COINS20',
    coins: 800,
  },
  { code: 'spring', title: '25% off spring styles', kind: 'order', percent: 25, voucher: 'SPRING25', hasExpired: true },
];

/** True for vouchers that the bag advertises to every shopper. */
export const isAdvertised = ({ voucher, onlyFor, coins, hasExpired }: Offer): boolean =>
  !!voucher && !onlyFor && !coins && !hasExpired;

/** True for vouchers that a member can use only once and has already used. */
export const isUsedUp = ({ isSingleUse, voucher = '' }: Offer, usedVouchers: string[] = []): boolean =>
  !!isSingleUse && usedVouchers.includes(voucher);

export const toLocalAmount = (cents: number, country: CountryCode): number =>
  Math.round((cents * countries[country].rate) / 100) * 100;

export const findVoucher = (code: string): Offer | undefined =>
  offers.find(({ voucher }) => voucher === code.trim().toUpperCase());

/** Replaces the dollar amounts in the title with amounts in the country's currency. */
export const titleOf = ({ title }: Offer, country: CountryCode, language?: string): string =>
  translate(title, language).replace(/\$(\d+)/g, (_, dollars) =>
    formatWholeAmount(toLocalAmount(Number(dollars) * 100, country) / 100, country, language),
  );

export function promotionOf(offer: Offer, country: CountryCode, language?: string): Promotion {
  const title = titleOf(offer, country, language);
  const instructions = offer.voucher
    ? translate('Enter the code # in your bag. ', language, offer.voucher)
    : translate('It comes off in your bag by itself. ', language);
  return {
    code: offer.code,
    title,
    description: title,
    promoDetails: `<p>${title}</p><p>${instructions}${translate('Not valid on gift cards.', language)}</p>`,
    ...(offer.voucher && { promoCouponCode: offer.voucher }),
    showInCartPromoCarousel: isAdvertised(offer),
    shippingOnly: offer.kind === 'shipping',
    priority: offers.indexOf(offer) + 1,
  };
}
