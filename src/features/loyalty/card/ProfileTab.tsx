import { isGoldLoopGlobal } from '@/core/featureFlags';
import { imgRes } from '@/design/resources';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { useMemberCode } from './useMemberCode';
import { Voucher } from './Voucher';
import { WalletLink } from './WalletLink';

type Props = {
  /** Drawn in bars where the country's tills know members by no code of their own. */
  vellsId?: string;
  firstName?: string;
  lastName?: string;
  hideWallet?: boolean;
  hideVoucherCard?: boolean;
  voucherWrapperStyle?: StyleProp<ViewStyle>;
  onPress?: () => void;
};

/** The card with which members are known at the till. */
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
