import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { dates } from '@/platform/text';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Icon, Touchable } from '@/ui/controls';
import { getNextExpiry, hasNewVouchers } from './expiringVouchers';

const { Profile } = trKeys;
const noVouchers: never[] = [];

/** Opens the member's vouchers, and says how many of them expire next. */
export function WalletLink({ onPress }: { onPress?: () => void }) {
  const tr = useTr();
  const vouchers = useAppSelector(({ loyalty }) => loyalty?.data.availableVouchers) ?? noVouchers;
  const viewed = useAppSelector(({ loyalty }) => loyalty?.viewedVouchers) ?? noVouchers;
  const ending = getNextExpiry(vouchers);
  return (
    <Touchable role="link" testID={automation.id.ProfileScreen.WalletLink} style={styles.row} onPress={onPress}>
      <View style={styles.texts}>
        <View style={styles.title}>
          <Text style={styles.name}>{tr.string(Profile.PROFILE_TAB_MENU_TITLE)}</Text>
          {hasNewVouchers(vouchers, viewed) && <View style={styles.dot} />}
        </View>
        {ending && (
          <Text style={styles.ending}>
            {`${ending.count} ${tr.string(ending.count === 1 ? Profile.VOUCHERS_EXPIRATION_TEXT_SINGULAR : Profile.VOUCHERS_EXPIRATION_TEXT_PLURAL)} ${dates.format(ending.day, 'MMMM D', tr.currentLocale())}`}
          </Text>
        )}
      </View>
      <SvgRes.WalletDark aria-hidden />
      <Icon SvgIcon={SvgRes.Arrow} accessible={false} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', marginTop: 38, marginHorizontal: 24 },
  texts: { flex: 1, gap: 4 },
  title: { flexDirection: 'row', gap: 4 },
  name: { ...typography.header4, textTransform: 'uppercase' },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: palette.darkRed },
  ending: { ...typography.meta, color: palette.grey },
});
