import type { ReactNode } from 'react';
import { trimCardNumber, validateExpiration } from '@/commerce/cards';
import { afterPayInstallmentAmount, isKlarnaForPickupPoint, PaymentMode } from '@/commerce/payment';
import { imgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import type { PaymentInfo } from '@/records/payment';
import { automation } from '@/ui/automation';
import { CheckoutStyles } from '@/ui/styles';
import { getCardImage, getPaymentName, PaymentLogo } from './logos';

type ExpiryDate = Pick<PaymentInfo, 'expiryMonth' | 'expiryYear'>;

type Props = {
  /** One of `PaymentMode`. Any other value counts as a saved card. */
  paymentMode?: string;
  /** A saved card, or the card of a placed order. For a gift card, only `cardNumber` is set. */
  expressPaymentDetails?: ExpiryDate & { cardType?: { code?: string }; cardNumber?: string };
  /** The card that was entered in this checkout: `newCCInfo` in the Americas, `adyenCardInfo` in Europe. */
  newCCInfo?: ExpiryDate & { tokenInfo: { cardType?: string; maskedPan?: string } };
  adyenCardInfo?: { type?: unknown };
  venmoInfo?: { user?: string };
  afterPayOrderId?: string;
  orderTotal?: number;
  deliveryAddress?: Pick<Address, 'cnC' | 'country'>;
};

const testIds = automation.id.PaymentDetailsUI;
const { Checkout, Order } = trKeys;

const logoTestIds: Readonly<Record<string, string>> = {
  [PaymentMode.apple]: testIds.ApplePayLabel,
  [PaymentMode.googlePay]: testIds.GooglePayLabel,
  [PaymentMode.sofort]: testIds.Sofort,
  [PaymentMode.dotpay]: testIds.Dotpay,
  [PaymentMode.klarna]: testIds.Klarna,
  [PaymentMode.klarnaPayOverTime]: testIds.Klarna,
  [PaymentMode.klarnaPayNow]: testIds.Klarna,
  [PaymentMode.ideal]: testIds.Ideal,
  [PaymentMode.eps]: testIds.EPS,
  [PaymentMode.paypal]: testIds.PaypalLabel,
  [PaymentMode.venmo]: testIds.VenmoImg,
};
/** Payment methods whose name is shown beside the logo, because the logo alone looks like a button. */
const paymentModesWithName: readonly string[] = [PaymentMode.apple, PaymentMode.googlePay];

const Row = ({ children }: { children: ReactNode }) => <View style={styles.row}>{children}</View>;

function Card({ code, number, ...dates }: ExpiryDate & { code?: string; number?: string }) {
  const tr = useTr();
  return (
    <Row>
      {Boolean(code) && getCardImage(String(code))}
      <Text style={CheckoutStyles.textSecondary} testID={testIds.CardNumber}>
        {trimCardNumber(number)}
      </Text>
      {!validateExpiration(dates) && (
        <Text style={[CheckoutStyles.error, styles.texts]} testID={testIds.Expiry}>
          {`${tr.string(Checkout.EXP)} ${dates.expiryMonth}/${dates.expiryYear}`}
        </Text>
      )}
    </Row>
  );
}

function Afterpay({ afterPayOrderId, orderTotal }: Pick<Props, 'afterPayOrderId' | 'orderTotal'>) {
  const tr = useTr();
  const amount = afterPayInstallmentAmount(orderTotal);
  const text =
    afterPayOrderId || (amount && tr.string(Checkout.AFTER_PAY_INSTALLMENT, { amount: tr.decimal(Number(amount), 2) }));
  return (
    <Row>
      <Image source={imgRes.afterPayIcon} accessible={false} testID={testIds.AfterPayImg} />
      <View style={styles.texts}>
        <Text style={CheckoutStyles.textSecondary} testID={testIds.AfterPay}>
          {tr.string(afterPayOrderId ? Order.AFTERPAY_ORDER_ID : Checkout.AFTER_PAY)}
        </Text>
        {Boolean(text) && (
          <Text style={styles.below} testID={afterPayOrderId ? testIds.AfterPayOrderID : undefined}>
            {text}
          </Text>
        )}
      </View>
    </Row>
  );
}

/** Shows how an order is or was paid. */
export function PaymentDetailsUI({
  paymentMode = '',
  expressPaymentDetails,
  newCCInfo,
  adyenCardInfo,
  ...props
}: Props) {
  const tr = useTr();
  const saved = expressPaymentDetails && (
    <Card
      {...expressPaymentDetails}
      code={expressPaymentDetails.cardType?.code}
      number={expressPaymentDetails.cardNumber}
    />
  );
  if (paymentMode === PaymentMode.newCC || paymentMode === PaymentMode.bancontact) {
    if (newCCInfo)
      return <Card {...newCCInfo} code={newCCInfo.tokenInfo.cardType} number={newCCInfo.tokenInfo.maskedPan} />;
    if (adyenCardInfo)
      return (
        <Row>
          {getCardImage(String(adyenCardInfo.type ?? '000'))}
          <Text style={CheckoutStyles.textSecondary}>****</Text>
        </Row>
      );
    // For a placed order, `newCCInfo` and `adyenCardInfo` are not set, and `saved` shows the card of the order.
    return saved;
  }
  if (paymentMode === PaymentMode.giftcard)
    return (
      expressPaymentDetails && (
        <Text style={CheckoutStyles.textSecondary} testID={testIds.GiftCardLabel}>
          {tr.string(Checkout.GIFT_CARD)}
          {expressPaymentDetails.cardNumber}
        </Text>
      )
    );
  if (paymentMode === PaymentMode.afterPay) return <Afterpay {...props} />;
  const name = getPaymentName(paymentMode);
  if (!name || isKlarnaForPickupPoint(paymentMode, props.deliveryAddress)) return saved;
  const isNamed = paymentModesWithName.includes(paymentMode);
  const text = isNamed ? tr.string(name) : paymentMode === PaymentMode.venmo && props.venmoInfo?.user;
  return (
    <Row>
      <PaymentLogo mode={paymentMode} isNamed={isNamed} testID={logoTestIds[paymentMode]} />
      {Boolean(text) && (
        <Text
          style={isNamed ? CheckoutStyles.textBesideLogo : CheckoutStyles.venmoText}
          testID={isNamed ? undefined : testIds.VenmoUsername}
        >
          {text}
        </Text>
      )}
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { ...CheckoutStyles.basicCenteredRow, gap: 8 },
  texts: { flexShrink: 1 },
  below: { ...CheckoutStyles.afterPaySubText, marginHorizontal: 0 },
});
