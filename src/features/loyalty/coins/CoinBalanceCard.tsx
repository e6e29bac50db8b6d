import { useEffect } from 'react';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { ApiRequestStatus, requestResult, useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { automation } from '@/ui/automation';
import { Loadable } from '@/ui/controls';
import { formatVoucherValue } from '../card/Voucher';
import { ProfileCard } from '../profile/ProfileCard';
import { getAmountForTenCoins } from './getAmountForTenCoins';
import { HorizontalProgressBar } from './HorizontalProgressBar';
import { getNextVoucher, getVoucherStages } from './stages';
import { useVouchers } from './useVouchers';

const testIds = automation.id.ProfileScreen;
const { Bag, CoinBalance, Common, Profile } = trKeys;

const openCoinHistory = () => void navShowModal({ name: 'GoldLoopCoinHistoryScreen' }).catch(ignore);

/** Shows a member's coins, and how many are missing for the next voucher. */
export function CoinBalanceCard() {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const coins = useAppSelector(({ memberDetails }) => memberDetails?.data.totalPoints);
  // Once the coins are known, loading them again shows neither a spinner nor an error.
  const request = useAppSelector((state) =>
    coins === undefined ? requestResult(state, 'memberDetails', 'fetchMemberDetails') : undefined,
  );
  const currency = useAppSelector(({ baseStore }) => baseStore.data.defaultCurrency);
  const stages = getVoucherStages(useVouchers().vouchers);
  useEffect(() => {
    vkeFlows.loyalty.fetchGoldLoopTransactions(dispatch, 'Y').catch(ignore);
  }, [dispatch]);

  const load = () => vkeFlows.memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' }).catch(ignore);
  // Without the loyalty programme, the coins are never requested, so the card shows 0 instead of a spinner.
  const isKnown = coins !== undefined || request?.status === ApiRequestStatus.Initial;

  const balance = coins ?? 0;
  const next = getNextVoucher(stages, balance);
  return (
    <ProfileCard title={tr.string(Profile.COIN_BALANCE)} link={tr.string(Common.DETAILS)} linkOnPress={openCoinHistory}>
      <Loadable request={request} hasContent={isKnown} onRetry={load}>
        <View style={styles.balance} testID={testIds.CoinBalanceContainer}>
          <SvgRes.Coins aria-hidden width={25} height={25} testID={testIds.CoinsImage} />
          <Text style={typography.header1} testID={testIds.NumberOfCoins}>
            {`${balance} ${tr.string(Bag.COINS).toUpperCase()}`}
          </Text>
        </View>
        <Text style={typography.meta} testID={testIds.EarnCoinsRateText}>
          {tr.string(CoinBalance.EARN_COINS_RATE, {
            NumberOfCoins: 10,
            currency: getAmountForTenCoins(currency),
          })}
        </Text>
        <HorizontalProgressBar currency={currency?.symbol ?? ''} coins={balance} stages={stages} />
        {stages.length > 0 && next.coins >= 0 && (
          <Text style={typography.meta} testID={testIds.EarnCoinsToUnlockText}>
            {tr.string(CoinBalance.EARN_COINS_TO_UNLOCK, {
              NumberOfPointsNeeded: next.coins,
              amount: formatVoucherValue(currency, next.value),
            })}
          </Text>
        )}
      </Loadable>
    </ProfileCard>
  );
}

const styles = StyleSheet.create({ balance: { flexDirection: 'row', alignItems: 'center', gap: 8 } });
