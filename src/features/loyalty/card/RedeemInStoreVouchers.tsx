import sortBy from 'lodash/sortBy';
import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { Benefit } from '@/records/europe';
import { type Dispatch, useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { automation, format } from '@/ui/automation';
import { EdgeToEdgeRow, FailureNotice, Touchable } from '@/ui/controls';
import { useVouchers } from '../coins/useVouchers';
import { formatVoucherValue } from './Voucher';

const { Cart, WalletScreen: ids } = automation.id;
const texts = trKeys.MEMBER_ID;

/** Loads the member's coins. They may be missing, or out of date after a purchase in a store or on another phone. */
const loadCoins = (dispatch: Dispatch) =>
  void vkeFlows.memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' }).catch(ignore);

/**
 * Vouchers for purchases in a store. The app does not deduct the coins for a voucher, because the till does this when
 * it scans the voucher.
 */
export function RedeemInStoreVouchers() {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const currency = useAppSelector(({ baseStore }) => baseStore.data.defaultCurrency);
  const coins = useAppSelector(({ memberDetails }) => memberDetails?.data.totalPoints) ?? 0;
  const offered = useVouchers();
  const vouchers = sortBy(offered.vouchers, ({ pointConversion }) => pointConversion?.monetaryValue ?? 0);
  const [selected, setSelected] = useState<Benefit>();
  useEffect(() => loadCoins(dispatch), [dispatch]);

  function closed() {
    setSelected(undefined);
    loadCoins(dispatch);
  }

  function select(voucher: Benefit) {
    if (voucher === selected) return setSelected(undefined);
    setSelected(voucher);
    const passProps = { voucher, currency, headerOnDismissOrPop: closed };
    navShowModal({ name: 'RedeemVoucherScreen', passProps }).catch(() => setSelected(undefined));
  }

  return (
    <View style={styles.block}>
      <Text role="heading" aria-level={2} style={styles.heading} testID={ids.RedeemInStoreVouchers}>
        {`${tr.string(texts.REDEEM_IN_STORE)}\n${tr.string(texts.VOUCHERS)}`}
      </Text>
      <Text style={styles.hint} testID={ids.TapToCreateVouchers}>
        {tr.string(texts.TAP_TO_CREATE_VOUCHER_FOR_IN_STORE_PURCHASES)}
      </Text>
      {offered.failure && <FailureNotice error={offered.failure} onRetry={offered.load} />}
      <EdgeToEdgeRow contentContainerStyle={styles.coins}>
        {vouchers.map((voucher, index) => {
          const { monetaryValue, pointsValue } = voucher.pointConversion ?? {};
          const price = `${pointsValue ? `${Math.trunc(pointsValue)} ` : ''}${tr.string(texts.COINS)}`;
          const value = monetaryValue ? formatVoucherValue(currency, monetaryValue) : '';
          const isTooExpensive = (pointsValue ?? 0) > coins;
          const look = isTooExpensive ? tooExpensiveStyles : voucher === selected ? selectedStyles : availableStyles;
          return (
            <Touchable
              key={voucher.id}
              role="link"
              aria-disabled={isTooExpensive}
              aria-label={`${value}, ${price}`}
              disabled={isTooExpensive}
              testID={format(Cart.CoinButton, { index })}
              onPress={() => select(voucher)}
            >
              <View style={[styles.face, look.face]}>
                <Text style={look.value}>{value}</Text>
              </View>
              <Text style={[styles.price, look.price]}>{price}</Text>
            </Touchable>
          );
        })}
      </EdgeToEdgeRow>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { paddingTop: 35, paddingHorizontal: 24, backgroundColor: palette.white },
  heading: { ...typography.header3, letterSpacing: 2, textTransform: 'uppercase' },
  hint: { ...typography.meta, fontSize: 13, marginTop: 10 },
  coins: { gap: 16, paddingVertical: 20 },
  face: { width: 80, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  price: { ...typography.meta, fontSize: 11, marginTop: 8, textAlign: 'center' },
});

const createCoinStyles = (text: string, ground: string, price: string, borderWidth = 1) =>
  StyleSheet.create({
    face: { borderWidth, borderColor: palette.blue, backgroundColor: ground },
    value: { ...typography.header4, color: text },
    price: { color: price },
  });
const availableStyles = createCoinStyles(palette.blue, palette.white, palette.blue);
const selectedStyles = createCoinStyles(palette.white, palette.blue, palette.blue);
const tooExpensiveStyles = createCoinStyles(palette.grey, palette.lightGrey, palette.grey, 0);
