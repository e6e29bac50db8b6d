import { type ReactNode, useEffect } from 'react';
import { trimCardNumber } from '@/commerce/cards';
import { getPaymentValue, isKlarnaForPickupPoint, PaymentMode } from '@/commerce/payment';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { actionCreators, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { getCardImage, getPaymentName, PaymentLogo } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import type { Checkout } from '../model/checkout';
import type { RowProps } from '../page/types';

const { Checkout: texts, GIFT_CARD } = trKeys;

/** The logos of these payment methods already contain the name. */
const modesWithNameInLogo: readonly string[] = [PaymentMode.paypal, PaymentMode.venmo, PaymentMode.afterPay];
const modesWithEnteredCard: readonly string[] = [PaymentMode.newCC, PaymentMode.bancontact];

const TextWithLogo = ({ text, children, testID }: { text?: string; children?: ReactNode; testID?: string }) => (
  <View style={styles.line} testID={testID}>
    {Boolean(text) && <Text style={CheckoutStyles.sectionRightText}>{text}</Text>}
    {children}
  </View>
);

const CardWithLogo = ({ text, code }: { text: string; code?: string }) => (
  <TextWithLogo text={text} testID={automation.id.PaymentMethodsScreen.CardImage}>
    {code !== undefined && getCardImage(code)}
  </TextWithLogo>
);

function SelectedPayment({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const { cart, paymentMode, newCCInfo, adyenCardInfo, applicablePayments } = checkout;
  if (modesWithEnteredCard.includes(paymentMode)) {
    if (adyenCardInfo) return <CardWithLogo text="****" code={String(adyenCardInfo.type ?? '000')} />;
    const { maskedPan, cardType = '000' } = newCCInfo?.tokenInfo ?? {};
    return <CardWithLogo text={trimCardNumber(maskedPan)} code={cardType} />;
  }
  const name = getPaymentName(paymentMode);
  if (name && !isKlarnaForPickupPoint(paymentMode, cart.deliveryAddress)) {
    const isNamed = !modesWithNameInLogo.includes(paymentMode);
    return (
      <TextWithLogo text={isNamed ? tr.string(name) : undefined}>
        <PaymentLogo mode={paymentMode} isNamed={isNamed} />
      </TextWithLogo>
    );
  }
  const { cardNumber, cardType } = cart.paymentInfo ?? {};
  if (paymentMode !== PaymentMode.giftcard && cardNumber)
    return <CardWithLogo text={`**** ${trimCardNumber(cardNumber)}`} code={cardType?.code || undefined} />;
  if (cart.additionalPaymentInfos?.[0]?.appliedAmount?.value) return null;
  return <TextWithLogo text={getPaymentValue(paymentMode, applicablePayments) || tr.string(texts.ADD_PAYMENT)} />;
}

/** The row of the overview that shows the selected payment method and opens the payment step. */
export function PaymentOverviewContainer({ page: { checkout, goTo }, disabled }: RowProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { cart, paymentMode } = checkout;
  const isRefused = isKlarnaForPickupPoint(paymentMode, cart.deliveryAddress);
  useEffect(() => {
    if (isRefused) actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
  }, [dispatch, isRefused]);

  const paidByGiftCard = cart.additionalPaymentInfos?.[0]?.appliedAmount?.value;
  return (
    <Touchable
      role="button"
      disabled={disabled}
      aria-disabled={disabled}
      testID={automation.id.Checkout.PaymentContainer}
      style={disabled ? CheckoutStyles.sectionRowDisabled : CheckoutStyles.sectionRow}
      onPress={() => goTo({ step: 'payment' })}
    >
      <Text style={CheckoutStyles.textPrimary}>{tr.string(texts.PAYMENT)}</Text>
      <View style={CheckoutStyles.sectionRight}>
        <View style={styles.content}>
          <SelectedPayment checkout={checkout} />
          {paidByGiftCard ? (
            <TextWithLogo
              text={tr.string(GIFT_CARD.GIFT_CARD_APPLIED_TOAST, { price: tr.decimal(paidByGiftCard, 2) })}
            />
          ) : null}
        </View>
        <SvgRes.Add aria-hidden />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  content: { flexShrink: 1, alignItems: 'flex-end', gap: 4 },
  line: { ...CheckoutStyles.basicCenteredRow, flexShrink: 1, gap: 8 },
});
