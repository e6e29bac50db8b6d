import { type Offer, toLocalAmount } from '../catalogue/offers.ts';
import type { Garment } from '../catalogue/productLines.ts';
import type { CountryCode } from '../countries.ts';

// All amounts in this file are whole numbers in the currency's smallest unit, such as cents.

export type PricedLine = {
  unit: number;
  quantity: number;
  garment?: Garment;
  /** True for gift cards: they have no discounts and no tax. */
  isExempt: boolean;
  /** The sales tax at the delivery address or pickup store, in hundredths of a percent. */
  tax: number;
};

export type PricedBag = {
  country: CountryCode;
  lines: readonly PricedLine[];
  /** Offers that apply automatically, and the offers of the bag's vouchers. */
  offers: readonly Offer[];
  /** Absent if nothing is delivered. Only standard delivery can become free. */
  delivery?: { cost: number; isStandard: boolean };
  wrap?: number;
  giftCard?: number;
};

/** An offer that applies, its discount, and the part of the discount for each line. */
export type AppliedOffer = { offer: Offer; amount: number; byLine: number[] };

export type Quote = {
  lines: { total: number; productDiscount: number; orderDiscount: number; tax: number }[];
  /** The price of the products, without gift wrap. */
  subTotal: number;
  wrap: number;
  productDiscounts: number;
  orderDiscounts: number;
  delivery: number;
  tax: number;
  total: number;
  paidByGiftCard: number;
  /** The amount that remains after the gift card. */
  toPay: number;
  applied: AppliedOffer[];
  /** Offers that do not apply yet. `missing` is what the shopper must still buy: an amount, or a number of products. */
  potential: { offer: Offer; missing: number }[];
};

const sum = (numbers: readonly number[]): number => numbers.reduce((total, number) => total + number, 0);

/**
 * Splits an amount in proportion to the weights. The parts add up to the amount: leftover cents go to the parts with
 * the largest remainders. If all weights are 0, all parts are 0.
 */
export function splitByWeight(amount: number, weights: readonly number[]): number[] {
  const whole = sum(weights);
  if (!whole) return weights.map(() => 0);
  const parts = weights.map((weight) => Math.floor((amount * weight) / whole));
  const byRemainder = weights
    .map((weight, index) => ({ index, remainder: (amount * weight) % whole }))
    .sort((a, b) => b.remainder - a.remainder || a.index - b.index);
  const odd = amount - sum(parts);
  for (const { index } of byRemainder.slice(0, odd)) parts[index] = (parts[index] ?? 0) + 1;
  return parts;
}

export function priceBag({ country, lines, offers, delivery, wrap = 0, giftCard = 0 }: PricedBag): Quote {
  const totals = lines.map(({ unit, quantity }) => unit * quantity);
  const left = lines.map(({ isExempt }, i) => (isExempt ? 0 : (totals[i] ?? 0)));
  const applied: AppliedOffer[] = [];
  const potential: Quote['potential'] = [];

  const take = (offer: Offer, byLine: number[]) => {
    byLine.forEach((amount, i) => {
      left[i] = (left[i] ?? 0) - amount;
    });
    applied.push({ offer, amount: sum(byLine), byLine });
  };

  for (const offer of offers.filter(({ kind }) => kind === 'product')) {
    const { percent = 0, minimumQuantity = 1, garment } = offer;
    const matches = lines.map((line) => !line.isExempt && line.garment === garment);
    const bought = sum(lines.map(({ quantity }, i) => (matches[i] ? quantity : 0)));
    if (bought >= minimumQuantity)
      take(
        offer,
        left.map((amount, i) => (matches[i] ? Math.round((amount * percent) / 100) : 0)),
      );
    else if (bought) potential.push({ offer, missing: minimumQuantity - bought });
  }

  // Offers with a minimum sum only apply if this sum reaches it. Product discounts lower this sum, but order discounts
  // do not.
  const goods = sum(left);
  let deliveryCost = delivery?.cost ?? 0;
  for (const offer of offers.filter(({ kind }) => kind !== 'product')) {
    const from = toLocalAmount(offer.minimumSum ?? 0, country);
    if (!goods || (offer.kind === 'shipping' && !delivery?.isStandard)) continue;
    if (goods < from) potential.push({ offer, missing: from - goods });
    else if (offer.kind === 'order') {
      const rest = sum(left);
      const discount = offer.percent
        ? Math.round((rest * offer.percent) / 100)
        : toLocalAmount(offer.amount ?? 0, country);
      take(offer, splitByWeight(Math.min(discount, rest), left));
    } else if (offer.kind === 'gift') applied.push({ offer, amount: 0, byLine: [] });
    else if (deliveryCost || offer.voucher) {
      applied.push({ offer, amount: deliveryCost, byLine: [] });
      deliveryCost = 0;
    }
  }

  const ofKind = (kind: Offer['kind'], i: number): number =>
    sum(applied.filter(({ offer }) => offer.kind === kind).map(({ byLine }) => byLine[i] ?? 0));
  // Tax is rounded once for each tax rate, as on a receipt, and not for each line.
  const taxes = [...new Set(lines.map(({ tax }) => tax))].map((rate) => {
    const taxed = left.map((amount, i) => (lines[i]?.tax === rate ? amount : 0));
    return splitByWeight(Math.round((sum(taxed) * rate) / 10_000), taxed);
  });
  const quoted = totals.map((total, i) => ({
    total,
    productDiscount: ofKind('product', i),
    orderDiscount: ofKind('order', i),
    tax: sum(taxes.map((byLine) => byLine[i] ?? 0)),
  }));

  const subTotal = sum(totals);
  const productDiscounts = sum(quoted.map(({ productDiscount }) => productDiscount));
  const orderDiscounts = sum(quoted.map(({ orderDiscount }) => orderDiscount));
  const tax = sum(quoted.map((line) => line.tax));
  const total = subTotal - productDiscounts - orderDiscounts + wrap + deliveryCost + tax;
  return {
    lines: quoted,
    subTotal,
    wrap,
    productDiscounts,
    orderDiscounts,
    delivery: deliveryCost,
    tax,
    total,
    paidByGiftCard: Math.min(giftCard, total),
    toPay: Math.max(0, total - giftCard),
    applied,
    potential,
  };
}
