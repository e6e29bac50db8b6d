import { getLoyaltyVouchers } from '@/commerce/vouchers';
import { isPromoV2Enabled } from '@/core/featureFlags';
import { palette, typography } from '@/design/theme';
import { edition } from '@/env';
import { StyleSheet, Text } from '@/platform/ui';
import type { Cart } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';

type PromotionData = Partial<Pick<Cart, 'appliedOrderPromotions' | 'appliedProductPromotions' | 'appliedVouchers'>>;

const testIds = automation.id.Cart;

/** The promotions behind the discount. Loyalty vouchers and shipping promotions have their own lines. */
export function getDiscountPromotions({
  appliedProductPromotions = [],
  appliedOrderPromotions = [],
  appliedVouchers,
}: PromotionData) {
  const loyaltyCodes = getLoyaltyVouchers(appliedVouchers).map(({ voucherCode }) => voucherCode);
  return [...appliedProductPromotions, ...appliedOrderPromotions]
    .filter(({ voucherCodes }) => !voucherCodes?.[0] || !loyaltyCodes.includes(voucherCodes[0]))
    .flatMap(({ promotion }) => (promotion?.title && promotion.code && !promotion.shippingOnly ? [promotion] : []));
}

/** Lists the promotions below the discount, if the shop uses promotion cards. */
export function AppliedPromotions(applied: PromotionData) {
  const isOn = useAppSelector(({ baseStore }) => isPromoV2Enabled(baseStore.data.features));
  if (!isOn && !edition().displayPromoUtilities) return null;
  return getDiscountPromotions(applied).map(({ code, title }, index) => (
    <Text key={code} style={styles.promotion} testID={format(testIds.OrderPriceDiscountItem, { index })}>
      {title}
    </Text>
  ));
}

const styles = StyleSheet.create({
  promotion: { ...typography.meta, color: palette.darkGreen, paddingBottom: 4 },
});
