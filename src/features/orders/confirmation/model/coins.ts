import sumBy from 'lodash/sumBy';
import { getCurrencyForLoyaltyZone, normalizeCurrencyValue } from '@/commerce/currency';
import type { Confirmation } from '@/store/confirmation';

type CoinsSource = Pick<Confirmation, 'availableCoupons' | 'country'> & {
  order: Pick<Confirmation['order'], 'appliedVouchers' | 'totalDiscounts'>;
};

/**
 * Returns the coins that the member has paid for the vouchers of this order, and the value of these vouchers. Returns
 * undefined if no coins were spent.
 */
export function getCoinsSpent({ order, availableCoupons, country }: CoinsSource) {
  const { appliedVouchers = [], totalDiscounts } = order;
  const used = (availableCoupons?.loyaltyCoupons ?? []).filter(({ couponId }) =>
    appliedVouchers.some(({ voucherCode }) => voucherCode === couponId),
  );
  const coins = sumBy(used, ({ pointsRequired = 0 }) => pointsRequired);
  if (coins === 0) return undefined;
  const zone = country?.isocode3 ?? '';
  const symbol = getCurrencyForLoyaltyZone(zone);
  const currency = totalDiscounts?.currencyIso ?? 'EUR';
  // `getCurrencyForLoyaltyZone` returns "€" for zones without their own symbol, even if the shop uses another currency.
  // In this case, the currency code is shown.
  const sign = symbol === '€' && currency !== 'EUR' ? ` ${currency}` : symbol;
  const value = sumBy(used, ({ value: worth = 0 }) => worth);
  return { coins, amount: normalizeCurrencyValue(zone, sign, value) };
}
