import { useEffect, useEffectEvent, useState } from 'react';
import { getLoyaltyVouchers } from '@/commerce/vouchers';
import { isLoyaltyEnabled } from '@/core/appType';
import { ignore } from '@/core/ignore';
import { formatCurrencyValue } from '@/core/money';
import { imgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import type { AvailableCoupons } from '@/records/loyalty';
import { getState, useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { automation, format } from '@/ui/automation';
import { EdgeToEdgeRow, Touchable } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import type { Bag } from '../model/bag';
import { getCoinOffers } from '../model/coins';
import { offerStyles } from './styles';
import { useRetryWhenBagIsRead } from './useRetryWhenBagIsRead';

type Coupon = AvailableCoupons['loyaltyCoupons'][number];

const testIds = automation.id.Cart;
const texts = trKeys.Bag;
const { fetchAvailableCoupons, updateLoyaltyVoucherForCart } = vkeFlows.loyalty;

/** Lets European members exchange coins for vouchers. Shows nothing to members without coins. */
export function CartAvailableCoinsContainer({ cart }: { cart: Bag['cart'] }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const loyaltyId = useAppSelector(({ user }) => user.data.loyaltyID);
  const threshold = useAppSelector(({ baseStore }) => baseStore.data.loyaltyThreshold);
  const coupons = useAppSelector(({ loyalty }) => loyalty?.data.availableCoupons);
  const [isReady, setIsReady] = useState(false);
  /** The voucher that was tapped last, until the bag is updated. `null` if the tap removes it. */
  const [pendingCoupon, setPendingCoupon] = useState<Coupon | null>();

  const change = (coupon: Coupon, action: 'apply' | 'remove') => {
    const { guid: cartId = '' } = getState().cart.data;
    return updateLoyaltyVoucherForCart(dispatch, { cartId, voucherCode: coupon.couponId, action });
  };

  async function load() {
    const availableCoupons = await fetchAvailableCoupons(dispatch).catch(() => undefined);
    setIsReady(true);
    const state = getState();
    if (!availableCoupons || !threshold) return;
    const { selected } = getCoinOffers({ coupons: availableCoupons, threshold, cart: state.cart.data });
    // Removes the selected voucher if the member has spent the coins on something else in the meantime.
    if (selected && (selected.pointsRequired ?? 0) > availableCoupons.totalPoints)
      await change(selected, 'remove').catch(ignore);
  }
  const loadInEffect = useEffectEvent(load);
  const { subTotal } = cart;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the vouchers on offer depend on the subtotal
  useEffect(() => {
    if (loyaltyId && isLoyaltyEnabled()) void loadInEffect();
  }, [loyaltyId, subTotal]);
  useRetryWhenBagIsRead(({ loyalty }) => loyalty?.requests.fetchAvailableCoupons.error, load);

  if (!coupons?.totalPoints || !subTotal?.value || !threshold || !loyaltyId || !isLoyaltyEnabled()) return null;
  const { selected, amountToSpend, coinsNeeded, balance, isOffered } = getCoinOffers({ coupons, threshold, cart });
  const visibleSelection = pendingCoupon === undefined ? selected : pendingCoupon;
  const money = (amount: number, digits?: number) => formatCurrencyValue(amount, subTotal.currencyIso, digits);

  async function select(coupon: Coupon) {
    if (getState().cart.hasPendingRequest || pendingCoupon !== undefined) return;
    const isOff = coupon.couponId === selected?.couponId;
    setPendingCoupon(isOff ? null : coupon);
    const steps = async () => {
      if (selected) await change(selected, 'remove');
      if (!isOff) await change(coupon, 'apply');
    };
    /** If the new voucher cannot be applied, applies the previous one again. */
    const goBack = async (error: unknown) => {
      const hasNone = getLoyaltyVouchers(getState().cart.data.appliedVouchers).length === 0;
      if (selected && !isOff && hasNone) await change(selected, 'apply').catch(ignore);
      throw error;
    };
    await steps()
      .catch(goBack)
      .finally(() => setPendingCoupon(undefined))
      .catch(showErrorPopup);
  }

  const price = ({ pointsRequired }: Coupon) =>
    (pointsRequired === undefined ? '' : `${Math.trunc(pointsRequired)} `) + tr.string(texts.COINS);

  const callout = () => {
    // Comes before the amount to spend, because a fuller bag does not help a member with too few coins.
    if (coinsNeeded === Number.POSITIVE_INFINITY) return '';
    if (coinsNeeded > 0) return tr.string(texts.EARN_MORE_COINS_FOR_VOUCHER, { coinsNeeded });
    if (amountToSpend > 0) return tr.string(texts.ADD_MORE_FOR_VOUCHER, { amountToSpend: money(amountToSpend) });
    return tr.string(texts.SELECT_VOUCHER);
  };

  return (
    <View style={offerStyles.section}>
      <View style={offerStyles.header}>
        <Text role="heading" style={offerStyles.title} testID={testIds.AvailableCoinsTitle}>
          {tr.string(texts.AVAILABLE_COINS)}
        </Text>
        <Image source={imgRes.iconCoinsLight} accessible={false} tintColor={palette.black} style={styles.icon} />
        <Text style={typography.header4} testID={testIds.AvailableCoins}>
          {balance}
        </Text>
      </View>
      <Text style={offerStyles.text} testID={testIds.AvailableCoinsSubtext}>
        {callout()}
      </Text>
      <EdgeToEdgeRow contentContainerStyle={styles.coins}>
        {coupons.loyaltyCoupons.map((coupon, index) => (
          <Coin
            key={coupon.couponId}
            index={index}
            value={money(coupon.value, 0)}
            price={price(coupon)}
            isSelected={coupon.couponId === visibleSelection?.couponId}
            isBusy={pendingCoupon !== undefined}
            disabled={!isReady || !isOffered(coupon)}
            onPress={() => select(coupon)}
          />
        ))}
      </EdgeToEdgeRow>
    </View>
  );
}

type CoinProps = {
  index: number;
  value: string;
  price: string;
  isSelected: boolean;
  isBusy: boolean;
  disabled: boolean;
  onPress: () => unknown;
};

function Coin({ index, value, price, isSelected, isBusy, disabled, onPress }: CoinProps) {
  const [face, text, caption] = disabled
    ? [styles.faint, styles.faintText, styles.faintCaption]
    : [isSelected && styles.selected, isSelected && styles.selectedText, undefined];
  return (
    <Touchable
      role="checkbox"
      aria-checked={isSelected}
      aria-busy={isBusy}
      aria-disabled={disabled}
      aria-label={`${value}, ${price}`}
      disabled={disabled}
      // A quick second tap, right after the voucher was applied, would remove it again.
      ignoresStrayTaps
      testID={format(testIds.CoinButton, { index })}
      onPress={onPress}
    >
      <View style={[styles.face, face]}>
        <Text style={[styles.value, text]}>{value}</Text>
      </View>
      <Text style={[styles.caption, caption]}>{price}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  icon: { width: 26, height: 44, resizeMode: 'contain' },
  coins: { gap: 16, paddingVertical: 12 },
  face: {
    width: 80,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: palette.blue,
  },
  selected: { backgroundColor: palette.blue },
  faint: { backgroundColor: palette.lightGrey, borderColor: palette.lightGrey },
  value: { ...typography.header4, color: palette.blue },
  selectedText: { color: palette.white },
  faintText: { color: palette.grey },
  caption: { ...typography.meta, fontSize: 11, marginTop: 4, textAlign: 'center', color: palette.blue },
  faintCaption: { color: palette.grey },
});
