import { trKeys } from '@/i18n';
import { ScrollView, Text, View } from '@/platform/ui';
import type { CoinTransaction } from '@/records/europe';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { CoinHistoryStyles as styles } from './CoinHistoryStyles';
import { formatPoints, groupByDay } from './coinHistory';

const testIds = automation.id.LoyaltyTab;

const getAmountTestId = ({ PointsGross }: CoinTransaction, index: string) =>
  format(PointsGross > 0 ? testIds.FullHistoryModalCoinsEarned : testIds.FullHistoryModalCoinsSpent, { index });

function FullCoinHistory() {
  const transactions = useAppSelector(({ loyalty }) => loyalty?.data.transactions) ?? [];
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.fullHistoryContainer}>
        {groupByDay(transactions).map(([day, ofDay], group) => (
          <View key={day} style={styles.fullCoinHistoryWrapper}>
            <Text
              role="heading"
              style={styles.coinsHistoryDate}
              testID={format(testIds.FullHistoryModalDate, { index: group })}
            >
              {day}
            </Text>
            {ofDay.map((transaction, position) => (
              <View
                // biome-ignore lint/suspicious/noArrayIndexKey: transactions have no id, and keep their order
                key={position}
                style={styles.coinsHistoryWrapper}
                testID={format(testIds.FullHistoryModalDate, { index: day })}
              >
                <Text style={styles.coinsHistoryCount} testID={getAmountTestId(transaction, `${day}-${position}`)}>
                  {formatPoints(transaction.PointsGross)}
                </Text>
                <Text style={styles.coinsHistoryTitle}>{transaction.ActionLabelTranslated}</Text>
              </View>
            ))}
          </View>
        ))}
      </ScrollView>
    </ScreenWrapper>
  );
}

/** Lists a member's coin transactions by day. Shows only transactions that the app has already loaded. */
export const FullCoinHistoryScreen = withScreenStyle(FullCoinHistory, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.LoyaltySections.FULL_HISTORY,
  dismissAllModals: false,
});
