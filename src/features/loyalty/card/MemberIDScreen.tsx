import dayjs from 'dayjs';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { HeaderElementPresetCombo, ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { maxCardWidth } from './BackgroundBarcodeCard';
import { ProfileTabContainer } from './ProfileTab';
import { RedeemInStoreVouchers } from './RedeemInStoreVouchers';

const { MEMBER_ID, Profile } = trKeys;

function MemberID() {
  const tr = useTr();
  const { firstName, lastName, loyaltyID } = useAppSelector(({ user }) => user.data);
  const createdAt = useAppSelector(({ memberDetails }) => memberDetails?.data.createdAt);
  return (
    <ScreenWrapper style={styles.page}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <View style={styles.card}>
          <View style={styles.band} />
          <ProfileTabContainer vellsId={loyaltyID} firstName={firstName} lastName={lastName} hideWallet />
        </View>
        <Text style={styles.since} testID={automation.id.WalletScreen.VellsIdMemberSince}>
          {createdAt && tr.string(MEMBER_ID.MEMBER_SINCE) + dayjs(createdAt).year()}
        </Text>
        <RedeemInStoreVouchers />
      </ScrollView>
    </ScreenWrapper>
  );
}

/** Shows what a member needs for a purchase in a store: the member card, and vouchers that cost coins. */
export const MemberIDScreen = withScreenStyle(MemberID, {
  theme: ScreenTheme.dark,
  headerTitleScreen: Profile.MEMBER_ID,
  leftHeaderElements: HeaderElementPresetCombo.backButton,
  rightHeaderElements: HeaderElementPresetCombo.coinsIcon,
  headerHideDismissOrPop: true,
  showTotalPoints: true,
  style: { backgroundColor: '#404040' },
});

const styles = StyleSheet.create({
  page: { backgroundColor: palette.lightGrey },
  content: { paddingBottom: 56 },
  card: { paddingTop: 20 },
  /** Continues the dark header behind the card. */
  band: { position: 'absolute', top: 0, left: 0, right: 0, height: '90%', backgroundColor: palette.black },
  since: {
    ...typography.meta,
    // On a tablet, the card is in the middle, and this text begins 12 points from its edge, as on a phone.
    width: '100%',
    maxWidth: maxCardWidth + 24,
    alignSelf: 'center',
    paddingTop: 8,
    paddingHorizontal: 24,
    paddingBottom: 35,
  },
});
