import { useEffect } from 'react';
import { VellsClient } from '@/core/client';
import { type Texts, trKeys, useTr } from '@/i18n';
import { ScrollView, Text, View } from '@/platform/ui';
import type { PointsTransaction } from '@/records/europe';
import { requestResult, useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { automation, format } from '@/ui/automation';
import { Loadable } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { CoinHistoryStyles as styles } from './CoinHistoryStyles';
import { formatPoints, formatShortDay, getTransactionTitle, sortAndGroupByDay } from './coinHistory';

const testIds = automation.id.LoyaltyTab;
const texts = trKeys.LoyaltySections;

function getTransactionDates({ benefit, date, expiryDate }: PointsTransaction, tr: Texts) {
  if (benefit?.pointType === 'burn')
    return [{ id: testIds.FullHistoryModalDate, text: tr.string(texts.USED_ON) + formatShortDay(date) }];
  return [
    { id: testIds.FullHistoryModalCoinsEarned, text: tr.string(texts.EARNED_ON) + formatShortDay(date) },
    ...(expiryDate
      ? [{ id: testIds.FullHistoryModalCoinsExpires, text: tr.string(texts.EXPIRES_ON) + formatShortDay(expiryDate) }]
      : []),
  ];
}

type RowProps = { transaction: PointsTransaction; day: string; position: number };

function Transaction({ transaction, day, position }: RowProps) {
  const tr = useTr();
  const title = useAppSelector(() => getTransactionTitle(transaction, VellsClient.getInstance().getLanguageCode()));
  const amountId = transaction.points > 0 ? testIds.FullHistoryModalCoinsEarned : testIds.FullHistoryModalCoinsSpent;
  return (
    <View>
      <View style={styles.coinsHistoryWrapper} testID={format(testIds.FullHistoryModalDate, { index: day })}>
        <Text style={styles.coinsHistoryCount} testID={format(amountId, { index: `${day}-${position}` })}>
          {formatPoints(transaction.points)}
        </Text>
        <Text style={styles.coinsHistoryTitle}>{title}</Text>
      </View>
      <View style={styles.coinsHistoryWrapper}>
        {getTransactionDates(transaction, tr).map(({ id, text }) => (
          <Text key={text} style={styles.coinsHistoryDate} testID={format(id, { index: position })}>
            {text}
          </Text>
        ))}
      </View>
    </View>
  );
}

function GoldLoopCoinHistory() {
  const dispatch = useAppDispatch();
  const transactions = useAppSelector(({ loyalty }) => loyalty?.data.goldLoopTransation);
  const request = useAppSelector((state) => requestResult(state, 'loyalty', 'fetchGoldLoopTransactions'));
  const load = () => void vkeFlows.loyalty.fetchGoldLoopTransactions(dispatch, 'Y').catch(() => {});
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the screen opens
  useEffect(load, []);
  return (
    <ScreenWrapper>
      <Loadable request={request} hasContent={Boolean(transactions)} onRetry={load}>
        <ScrollView contentContainerStyle={styles.fullHistoryContainer}>
          {sortAndGroupByDay(Array.isArray(transactions) ? transactions : []).map(([day, ofDay]) => (
            <View key={day} style={styles.fullCoinHistoryWrapper}>
              {ofDay.map((transaction, position) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: transactions have no id, and keep their order
                <Transaction key={position} transaction={transaction} day={day} position={position} />
              ))}
            </View>
          ))}
        </ScrollView>
      </Loadable>
    </ScreenWrapper>
  );
}

/** Lists the coins that a member has earned and spent. */
export const GoldLoopCoinHistoryScreen = withScreenStyle(GoldLoopCoinHistory, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.GOLDLOOP_COIN_HISTORY,
  dismissAllModals: false,
});
