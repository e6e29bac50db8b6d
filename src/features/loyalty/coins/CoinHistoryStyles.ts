import { palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

export const CoinHistoryStyles = StyleSheet.create({
  fullHistoryContainer: { flexGrow: 1, paddingBottom: 24 },
  fullCoinHistoryWrapper: {
    alignItems: 'center',
    marginTop: 10,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderTopColor: palette.rulerGrey,
  },
  coinsHistoryDate: { ...typography.metaBold, marginVertical: 20 },
  coinsHistoryWrapper: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: 300,
    marginVertical: 5,
  },
  coinsHistoryCount: { ...typography.paragraphBold, flex: 0.4, letterSpacing: 0.5 },
  coinsHistoryTitle: { ...typography.meta, flex: 1, marginLeft: 31, letterSpacing: 0.5 },
});
