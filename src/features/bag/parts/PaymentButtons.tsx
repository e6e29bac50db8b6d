import { cartWithEGCWithOtherItem } from '@/commerce/entries';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type TextKey, type Texts, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, ErrorLabelRedux } from '@/ui/controls';
import { bagEdition } from '../editions';
import type { Wallet } from '../editions/types';
import type { Bag } from '../model/bag';
import type { PaymentActions } from '../page/usePayment';

type Props = {
  bag: Bag;
  payment: PaymentActions;
  isLoading: boolean;
  /** An entry of the bag cannot be ordered, so the payment buttons are disabled. */
  isBlocked: boolean;
};

const testIds = automation.id.Cart;
const texts = trKeys.Bag;

const createWalletButtonProps = (tr: Texts, title = '') =>
  ({
    apple: {
      preset: CTAButtonPreset.applePayLight,
      title,
      accessibilityLabel: title + tr.string(trKeys.Checkout.APPLE_PAY),
      rightIcons: [SvgRes.ApplePayLogo],
      rightIconsStyle: styles.applePay,
      automationId: testIds.ApplePayExpressButton,
    },
    googlePay: {
      preset: CTAButtonPreset.gpayDark,
      accessibilityLabel: tr.string(texts.GOOGLE_PAY),
      rightIcons: [SvgRes.GPayCTA],
      rightIconsStyle: styles.googlePay,
      automationId: testIds.GooglePayExpressButton,
    },
    paypal: {
      preset: CTAButtonPreset.paypal,
      accessibilityLabel: tr.string(trKeys.Checkout.PAYPAL),
      svgIcon: SvgRes.PaypalLogo,
      svgIconStyle: styles.paypal,
      automationId: testIds.PayPalExpressButton,
    },
  }) satisfies Record<Wallet, object>;

/** The payment buttons below the bag, or the reason why the shopper cannot order. */
export function PaymentButtons({ bag, payment, isLoading, isBlocked }: Props) {
  const tr = useTr();
  const { entries } = bag;
  const { isAway } = payment;
  const running = isAway ? undefined : payment.running;
  const isBusy = useAppSelector(({ cart }) => isLoading || (cart.hasPendingRequest && !isAway));
  const hasTooMuch = cartWithEGCWithOtherItem(entries);
  const disabled = running !== undefined || isBusy || isBlocked || hasTooMuch || entries.length === 0;
  const { stockWarning, wallets: walletsFor, applePayTitle } = bagEdition();
  const wallets = walletsFor(bag);
  const isWaiting = isLoading || payment.isSigningIn;
  return (
    <View style={styles.area}>
      {isBlocked && !isWaiting && stockWarning && <Remark text={stockWarning} />}
      <ErrorLabelRedux storeKey="cart" request="placeApplePayOrder" />
      <ErrorLabelRedux storeKey="cart" request="placeGooglePayOrder" />
      {wallets.length > 0 && (
        <View style={styles.wallets}>
          {wallets.map((wallet) => (
            <CTAButton
              key={wallet}
              {...createWalletButtonProps(tr, applePayTitle && tr.string(applePayTitle))[wallet]}
              disabled={disabled}
              loading={isWaiting || running === wallet}
              style={styles.wallet}
              onDebouncedPress={() => payment.press(wallet)}
            />
          ))}
        </View>
      )}
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(texts.CHECK_OUT)}
        automationId={testIds.OrderCheckOut}
        disabled={disabled}
        loading={isWaiting || running === 'checkout'}
        onDebouncedPress={() => payment.press('checkout')}
      />
      {hasTooMuch && <Remark text={trKeys.Error.E_GIFT_CARD_IN_BAG} testID={testIds.EGiftCardErrorMessage} />}
    </View>
  );
}

/** Explains why the shopper cannot order. */
const Remark = ({ text, testID }: { text: TextKey; testID?: string }) => (
  <Text role="alert" aria-live="polite" style={styles.remark} testID={testID}>
    {useTr().string(text)}
  </Text>
);

const styles = StyleSheet.create({
  area: {
    gap: 12,
    paddingTop: 16,
    paddingHorizontal: 24,
    paddingBottom: 36,
    borderTopWidth: 1,
    borderColor: palette.rulerGrey,
    backgroundColor: palette.white,
  },
  remark: { ...typography.meta, color: palette.red, padding: 16, backgroundColor: palette.backgroundRed },
  wallets: { flexDirection: 'row', gap: 23 },
  wallet: { flex: 1 },
  applePay: { width: 108, height: 24 },
  googlePay: { width: 74, height: 28 },
  paypal: { width: 100 },
});
