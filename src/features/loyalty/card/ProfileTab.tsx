import { isGoldLoopGlobal } from '@/core/featureFlags';
import { imgRes } from '@/design/resources';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { useMemberCode } from './useMemberCode';
import { Voucher } from './Voucher';
import { WalletLink } from './WalletLink';

type Props = {
  /** The member's number. It is shown as a barcode in countries whose tills use no other member code. */
  vellsId?: string;
  firstName?: string;
  lastName?: string;
  hideWallet?: boolean;
  hideVoucherCard?: boolean;
  voucherWrapperStyle?: StyleProp<ViewStyle>;
  onPress?: () => void;
};

/** The card that identifies a member at the till. */
export function ProfileTabContainer({ vellsId, hideWallet, hideVoucherCard, voucherWrapperStyle, ...props }: Props) {
  const currency = useAppSelector(({ baseStore }) => baseStore.data.defaultCurrency);
  const memberCode = useMemberCode();
  const isGlobal = useAppSelector(isGoldLoopGlobal);
  return (
    <>
      {!hideVoucherCard && (
        <View style={[styles.card, voucherWrapperStyle]}>
          <Voucher
            automationId={automation.id.ProfileScreen.VellsCard}
            id={vellsId}
            barcodeValue={vellsId}
            showID
            backgroundImageSource={isGlobal ? imgRes.goldLoopWalletCard : imgRes.walletCard}
            currency={currency}
            memberCode={memberCode}
            firstName={props.firstName}
            lastName={props.lastName}
          />
        </View>
      )}
      {!hideWallet && <WalletLink onPress={props.onPress} />}
    </>
  );
}

const styles = StyleSheet.create({ card: { marginHorizontal: 12 } });
