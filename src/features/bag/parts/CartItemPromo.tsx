import { isPromoV2Enabled } from '@/core/featureFlags';
import { formatCurrencyValue } from '@/core/money';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { CartEntry } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { bagEdition } from '../editions';

const testIds = automation.id.Cart;
const texts = trKeys.Bag;

const positiveOrZero = (amount?: number) => (typeof amount === 'number' && amount > 0 ? amount : 0);

/** How much the promotions save on this entry. Empty if they save nothing or the currency is unknown. */
function formatSaving({ orderDiscountShare, productDiscount }: Partial<CartEntry>, currency?: string) {
  const saving = positiveOrZero(orderDiscountShare) + positiveOrZero(productDiscount?.value);
  return saving && currency ? formatCurrencyValue(saving, currency) : '';
}

/** Says how much promotions save on an entry, or that they do not apply to it. */
export function CartItemPromo({ entry }: { entry: CartEntry }) {
  const tr = useTr();
  const showsSavings = useAppSelector(({ baseStore }) => isPromoV2Enabled(baseStore.data.features));
  const currency = useAppSelector(({ baseStore }) => baseStore.data.defaultCurrency?.isocode);
  const hasVouchers = useAppSelector(({ cart }) => Boolean(cart.data.appliedVouchers?.length));
  const { entryNumber: index, product } = entry;
  const discount = showsSavings && formatSaving(entry, currency);
  const message = bagEdition().row.price ? styles.small : typography.meta;
  return (
    <View testID={format(testIds.PromoMessage, { index })}>
      {discount ? (
        <Text style={[message, styles.applied]} testID={format(testIds.PromoItemApplied, { index })}>
          {tr.string(texts.PROMO_APPLIED_WITH_DISCOUNT, { discount })}
        </Text>
      ) : (
        <>
          {showsSavings && hasVouchers && (
            <Text style={[message, styles.badge]} testID={format(testIds.PromoItemNotEligible, { index })}>
              {tr.string(texts.PROMO_ITEM_NOT_ELIGIBLE)}
            </Text>
          )}
          {Boolean(product.promotionalBadge) && (
            <Text style={[message, styles.badge]} testID={format(testIds.PromoItemApplied, { index })}>
              {product.promotionalBadge}
            </Text>
          )}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  small: { ...typography.meta, fontSize: 10, lineHeight: 14 },
  applied: { color: palette.darkGreen },
  badge: { color: palette.red },
});
