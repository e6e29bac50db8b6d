import sumBy from 'lodash/sumBy';
import { getCurrencyForLoyaltyZone, normalizeCurrencyValue } from '@/commerce/currency';
import type { Confirmation } from '@/store/confirmation';

type Spent = Pick<Confirmation, 'availableCoupons' | 'country'> & {
  order: Pick<Confirmation['order'], 'appliedVouchers' | 'totalDiscounts'>;
};

/** What the member's vouchers cost in coins, and what they were worth. Nothing when there were none. */
export function coinsSpent({ order, availableCoupons, country }: Spent) {
  const { appliedVouchers = [], totalDiscounts } = order;
  const used = (availableCoupons?.loyaltyCoupons ?? []).filter(({ couponId }) =>
    appliedVouchers.some(({ voucherCode }) => voucherCode === couponId),
  );
  const coins = sumBy(used, ({ pointsRequired = 0 }) => pointsRequired);
  if (coins === 0) return undefined;
  const zone = country?.isocode3 ?? '';
  const symbol = getCurrencyForLoyaltyZone(zone);
  const currency = totalDiscounts?.currencyIso ?? 'EUR';
  // Zones without a symbol of their own would get the euro's, also where nobody pays in euros.
  const sign = symbol === '€' && currency !== 'EUR' ? ` ${currency}` : symbol;
  const value = sumBy(used, ({ value: worth = 0 }) => worth);
  return { coins, amount: normalizeCurrencyValue(zone, sign, value) };
}
