import { formatPriceWithCurrencyIcon } from '@/commerce/currency';
import { getLoyaltyVouchers } from '@/commerce/vouchers';
import { isPromoV2Enabled } from '@/core/featureFlags';
import { palette, typography } from '@/design/theme';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { Cart } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { AmountLines } from '@/ui/purchase';

type Applied = Partial<Pick<Cart, 'appliedOrderPromotions' | 'appliedProductPromotions' | 'appliedVouchers'>>;

const ids = automation.id.Cart;

/** What is taken off by name. Loyalty vouchers and cheaper deliveries have lines of their own. */
export function promotionsOf({ appliedProductPromotions = [], appliedOrderPromotions = [], appliedVouchers }: Applied) {
  const loyaltyCodes = getLoyaltyVouchers(appliedVouchers).map(({ voucherCode }) => voucherCode);
  return [...appliedProductPromotions, ...appliedOrderPromotions]
    .filter(({ voucherCodes }) => !voucherCodes?.[0] || !loyaltyCodes.includes(voucherCodes[0]))
    .flatMap(({ promotion }) => (promotion?.title && promotion.code && !promotion.shippingOnly ? [promotion] : []));
}

const Promotions = (applied: Applied) =>
  promotionsOf(applied).map(({ code, title }, index) => (
    <Text key={code} style={styles.promotion} testID={format(ids.OrderPriceDiscountItem, { index })}>
      {title}
    </Text>
  ));

/** Under the discount, where the shop has switched on the promotion cards. */
export function AppliedPromotions(applied: Applied) {
  const isOn = useAppSelector(({ baseStore }) => isPromoV2Enabled(baseStore.data.features));
  return isOn || edition().displayPromoUtilities ? <Promotions {...applied} /> : null;
}

type Props = Applied & {
  /** In words. */
  totalDiscounts: string;
  /** Where the app writes the amounts. */
  discountValue?: number;
};

/** The discount with the promotions that make it. */
export function CartSummaryDiscountsV2({ totalDiscounts, discountValue, ...applied }: Props) {
  const tr = useTr();
  const amount = discountValue ? formatPriceWithCurrencyIcon(discountValue) : totalDiscounts;
  const value = tr.string(trKeys.Bag.MINUS) + amount;
  return (
    <View style={styles.discounts}>
      <AmountLines
        amounts={[{ label: tr.string(trKeys.Bag.DISCOUNT), value, automationId: ids.OrderPriceDiscountItemText }]}
      />
      {Boolean(totalDiscounts) && <Promotions {...applied} />}
    </View>
  );
}

const styles = StyleSheet.create({
  discounts: { marginBottom: 8 },
  promotion: { ...typography.meta, color: palette.darkGreen, paddingBottom: 4 },
});
