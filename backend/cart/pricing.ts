import type { Garment } from '../catalogue/lines.ts';
import { localAmount, type Offer } from '../catalogue/offers.ts';
import type { CountryCode } from '../countries.ts';

// All amounts are whole numbers of the currency's smallest unit.

export type PricedLine = {
  unit: number;
  quantity: number;
  garment?: Garment;
  /** Gift cards: nothing is taken off them, and no tax is put on. */
  isExempt: boolean;
  /** The sales tax of the place it goes to, in hundredths of a percent. */
  tax: number;
};

export type Basket = {
  country: CountryCode;
  lines: readonly PricedLine[];
  /** Those that apply by themselves, and those of the vouchers. */
  offers: readonly Offer[];
  /** Absent when nothing is sent. Only the standard way can become free. */
  delivery?: { cost: number; isStandard: boolean };
  wrap?: number;
  giftCard?: number;
};

/** What an offer takes off, and off which lines. */
export type Applied = { offer: Offer; amount: number; byLine: number[] };

export type Quote = {
  lines: { total: number; productDiscount: number; orderDiscount: number; tax: number }[];
  /** What is bought. The wrap is an amount of its own. */
  subTotal: number;
  wrap: number;
  productDiscounts: number;
  orderDiscounts: number;
  delivery: number;
  tax: number;
  total: number;
  paidByGiftCard: number;
  /** What is left for another way to pay. */
  toPay: number;
  applied: Applied[];
  /** Within reach: what is missing, as an amount or in units. */
  potential: { offer: Offer; missing: number }[];
};

const sum = (numbers: readonly number[]): number => numbers.reduce((total, number) => total + number, 0);

/** Splits an amount by weights so that the parts add up to it again: the largest remainders get the odd cents. */
export function share(amount: number, weights: readonly number[]): number[] {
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

export function price({ country, lines, offers, delivery, wrap = 0, giftCard = 0 }: Basket): Quote {
  const totals = lines.map(({ unit, quantity }) => unit * quantity);
  const left = lines.map(({ isExempt }, i) => (isExempt ? 0 : (totals[i] ?? 0)));
  const applied: Applied[] = [];
  const potential: Quote['potential'] = [];

  const take = (offer: Offer, byLine: number[]) => {
    byLine.forEach((amount, i) => {
      left[i] = (left[i] ?? 0) - amount;
    });
    applied.push({ offer, amount: sum(byLine), byLine });
  };

  for (const offer of offers.filter(({ kind }) => kind === 'product')) {
    const { percent = 0, units = 1, garment } = offer;
    const matches = lines.map((line) => !line.isExempt && line.garment === garment);
    const bought = sum(lines.map(({ quantity }, i) => (matches[i] ? quantity : 0)));
    if (bought >= units)
      take(
        offer,
        left.map((amount, i) => (matches[i] ? Math.round((amount * percent) / 100) : 0)),
      );
    else if (bought) potential.push({ offer, missing: units - bought });
  }

  // Thresholds look at the same sum, whatever the other offers take off.
  const goods = sum(left);
  let deliveryCost = delivery?.cost ?? 0;
  for (const offer of offers.filter(({ kind }) => kind !== 'product')) {
    const from = localAmount(offer.from ?? 0, country);
    if (!goods || (offer.kind === 'shipping' && !delivery?.isStandard)) continue;
    if (goods < from) potential.push({ offer, missing: from - goods });
    else if (offer.kind === 'order') {
      const rest = sum(left);
      const wanted = offer.percent ? Math.round((rest * offer.percent) / 100) : localAmount(offer.amount ?? 0, country);
      take(offer, share(Math.min(wanted, rest), left));
    } else if (offer.kind === 'gift') applied.push({ offer, amount: 0, byLine: [] });
    else if (deliveryCost || offer.voucher) {
      applied.push({ offer, amount: deliveryCost, byLine: [] });
      deliveryCost = 0;
    }
  }

  const ofKind = (kind: Offer['kind'], i: number): number =>
    sum(applied.filter(({ offer }) => offer.kind === kind).map(({ byLine }) => byLine[i] ?? 0));
  // Rounded once for each rate, as on a receipt.
  const taxes = [...new Set(lines.map(({ tax }) => tax))].map((rate) => {
    const taxed = left.map((amount, i) => (lines[i]?.tax === rate ? amount : 0));
    return share(Math.round((sum(taxed) * rate) / 10_000), taxed);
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
