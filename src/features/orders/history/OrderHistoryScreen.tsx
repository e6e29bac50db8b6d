import { palette } from '@/design/theme';
import { trKeys } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import type { HistoryProps } from './useHistory';

const western = () => (require('./WesternHistory') as typeof import('./WesternHistory')).WesternHistory;
const indian = () => (require('./IndianHistory') as typeof import('./IndianHistory')).IndianHistory;
const OrderHistoryContainer = withRegion<HistoryProps>(western, western, indian);

const Screen = ({ componentId, deeplink }: StyledScreenProps & HistoryProps) => (
  <ScreenWrapper style={styles.page}>
    <OrderHistoryContainer {...{ componentId, deeplink }} />
  </ScreenWrapper>
);

export const OrderHistoryScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Order.ORDER_HISTORY,
});

const styles = StyleSheet.create({ page: { backgroundColor: palette.lightGrey } });
