import { useEffect } from 'react';
import { palette } from '@/design/theme';
import { trKeys } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import type { HistoryProps } from './useOrderHistoryLoader';

const loadWesternHistory = () => (require('./WesternHistory') as typeof import('./WesternHistory')).WesternHistory;
const loadIndianHistory = () => (require('./IndianHistory') as typeof import('./IndianHistory')).IndianHistory;
const OrderHistoryContainer = withRegion<HistoryProps>(loadWesternHistory, loadWesternHistory, loadIndianHistory);

type Props = StyledScreenProps &
  HistoryProps & {
    /** The number of the order whose confirmation is open below this screen. */
    confirmedOrder?: string;
  };

function Screen({ componentId, confirmedOrder, deeplink, updateScreenStyle }: Props) {
  const isCancelled = useAppSelector(({ orderHistory: { data } }) =>
    data.orderDetails?.some(({ code, orderStatus }) => code === confirmedOrder && orderStatus === 'Canceled'),
  );
  useEffect(() => {
    // Closes the order confirmation together with this screen. Otherwise, it would still thank the shopper for the
    // cancelled order.
    if (isCancelled) updateScreenStyle({ dismissAllModals: true });
  }, [isCancelled, updateScreenStyle]);
  return (
    <ScreenWrapper style={styles.page}>
      <OrderHistoryContainer {...{ componentId, deeplink }} />
    </ScreenWrapper>
  );
}

export const OrderHistoryScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Order.ORDER_HISTORY,
});

const styles = StyleSheet.create({ page: { backgroundColor: palette.lightGrey } });
