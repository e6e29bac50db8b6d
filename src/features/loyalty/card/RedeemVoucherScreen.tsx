import { imgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { BaseStore } from '@/records/baseStore';
import type { Benefit } from '@/records/europe';
import { useAppSelector } from '@/store';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { ProfileTabContainer } from './ProfileTab';
import { Voucher } from './Voucher';

const texts = trKeys.REDEEM_VOUCHER;

type Props = StyledScreenProps & { voucher: Benefit; currency?: BaseStore['defaultCurrency'] };

function RedeemVoucherPopup({ voucher, currency }: Props) {
  const tr = useTr();
  const { firstName, lastName, loyaltyID } = useAppSelector(({ user }) => user.data);
  const { minimumSpend, pointConversion, xstorePromoId } = voucher;
  return (
    <ScreenWrapper>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
        <View style={styles.texts}>
          <Text style={styles.instruction}>{tr.string(texts.SCAN_YOUR_MEMBER_ID_AND)}</Text>
          <Text style={styles.text}>{tr.string(texts.YOUR_COINS_WILL_BE_REDEEMED_ONCE_THE)}</Text>
        </View>
        <ProfileTabContainer vellsId={loyaltyID} firstName={firstName} lastName={lastName} hideWallet />
        <View style={styles.voucher}>
          <Voucher
            barcodeValue={xstorePromoId}
            currency={currency}
            showID
            backgroundImageSource={imgRes.defaultStoreImage}
            item={{ VoucherID: xstorePromoId, FaceValue: pointConversion?.monetaryValue ?? 0 }}
            minimumSpend={minimumSpend}
          />
        </View>
      </ScrollView>
    </ScreenWrapper>
  );
}

/** Shows the member card and a voucher, so that the till can scan both. */
export const RedeemVoucherScreen = withScreenStyle(RedeemVoucherPopup, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.REDEEM_VOUCHER,
  dismissAllModals: true,
  isFullScreen: false,
});

const styles = StyleSheet.create({
  page: { paddingTop: 24, paddingBottom: 56, gap: 40 },
  texts: { paddingHorizontal: 24, gap: 8 },
  instruction: { ...typography.header3, letterSpacing: 2, textAlign: 'center', textTransform: 'uppercase' },
  text: { ...typography.paragraph, textAlign: 'center' },
  voucher: { marginHorizontal: 12 },
});
