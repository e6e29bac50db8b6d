import difference from 'lodash/difference';
import { type ComponentType, useEffect, useState } from 'react';
import { trimCardNumber } from '@/commerce/cards';
import { PaymentMode } from '@/commerce/payment';
import { paymentMethods } from '@/commerce/paymentMethods';
import { credentialStore } from '@/core/credentialStore';
import { imgRes, SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Checkbox, CheckboxPreset } from '@/ui/controls';
import { getCardImage, getPaymentName, PaymentDetailsUI, PaymentLogo } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import type { Checkout } from '../model/checkout';
import { RemoveVenmo } from './RemoveVenmo';
import type { PaymentLineData } from './types';

const { Checkout: texts } = trKeys;
const testIds = automation.id.PaymentDetails;

const europeanPaymentModes = difference(Object.keys(paymentMethods.vke), Object.keys(paymentMethods.vka));

type LabelComponent = ComponentType<{ checkout: Checkout; mode: string }>;

function NewCardLabel({ checkout: { newCCInfo, savedCards }, mode }: { checkout: Checkout; mode: string }) {
  const tr = useTr();
  // `newCardForm` is only used in the Americas, where the shopper can always add another card. The hint "(New)"
  // distinguishes this line from the cards that already exist.
  const isFurther = mode === PaymentMode.newCardForm && (newCCInfo || savedCards.length > 0);
  return (
    <View style={styles.label}>
      <View style={styles.mark}>
        <SvgRes.CreditCard aria-hidden />
      </View>
      <Text style={CheckoutStyles.textBesideLogo}>
        {tr.string(texts.NEW_CARD)}
        {isFurther && ` ${tr.string(texts.NEW_CARD_HINT)}`}
      </Text>
    </View>
  );
}

const shorten = (text: string) => (text.length > 20 ? `${text.slice(0, 20)}...` : text);

/** Shows the PayPal account, if the shopper has approved a PayPal payment before. */
function PaypalLabel() {
  const tr = useTr();
  const [account, setAccount] = useState<string>();
  useEffect(() => {
    void credentialStore.getPaypalEmail().then(setAccount);
  }, []);
  return (
    <View style={styles.label}>
      <Image source={imgRes.paypal} accessible={false} accessibilityIgnoresInvertColors />
      <Text style={CheckoutStyles.textBesideLogo}>{account ? shorten(account) : tr.string(texts.PAYPAL)}</Text>
    </View>
  );
}

/** The payment provider's form returns no digits of the card or bank account, so only asterisks can be shown. */
function EnteredPaymentLabel({ checkout: { adyenCardInfo } }: { checkout: Checkout }) {
  const tr = useTr();
  return (
    <View style={styles.label}>
      {getCardImage(adyenCardInfo?.type ?? '')}
      <Text style={CheckoutStyles.textBesideLogo}>{`**** ${tr.string(texts.NEW_CARD_HINT)}`}</Text>
    </View>
  );
}

/** One company may offer several payment methods, so each has its name beside the logo. */
function NamedPaymentLabel({ mode }: { mode: string }) {
  const tr = useTr();
  const name = getPaymentName(mode);
  return (
    <View style={styles.label}>
      <PaymentLogo mode={mode} isNamed />
      <Text style={CheckoutStyles.textBesideLogo}>{name && tr.string(name)}</Text>
    </View>
  );
}

/** Payment methods that look different in this list. All others look the same as elsewhere in the app. */
const labelComponents: Readonly<Record<string, LabelComponent>> = {
  [PaymentMode.newCardForm]: NewCardLabel,
  [PaymentMode.paypal]: PaypalLabel,
  ...Object.fromEntries(europeanPaymentModes.map((mode) => [mode, NamedPaymentLabel])),
};

/**
 * In Europe, `newCC` stands for a new card before and after the shopper has entered it. In the Americas, it only stands
 * for an entered card, which is in `newCCInfo`.
 */
const isNewCardInEurope = (mode: string, { newCCInfo }: Checkout) => mode === PaymentMode.newCC && !newCCInfo;

function getLabelComponent(mode: string, checkout: Checkout) {
  // The payment provider's form for cards has its own name. The other forms have the name of the payment method.
  const form = mode === PaymentMode.newCC ? PaymentMode.scheme : mode;
  if (checkout.adyenCardInfo?.type === form) return EnteredPaymentLabel;
  return isNewCardInEurope(mode, checkout) ? NewCardLabel : labelComponents[mode];
}

/** Links beside a payment method, for example to remove a Venmo account. */
const linkComponents: Readonly<Record<string, LabelComponent>> = { [PaymentMode.venmo]: RemoveVenmo };

type MethodWithLogo = Exclude<keyof typeof paymentMethods.vka | keyof typeof paymentMethods.vke, 'newCC'>;
type LineTestIds = readonly [plain: string, chosen: string];
const testIdsByMode: Readonly<Partial<Record<string, LineTestIds>> & Record<MethodWithLogo, LineTestIds>> = {
  [PaymentMode.apple]: [testIds.ApplePay, testIds.ApplePay_Selected],
  [PaymentMode.googlePay]: [testIds.GooglePay, testIds.GooglePay_Selected],
  [PaymentMode.paypal]: [testIds.PayPal, testIds.PayPal_Selected],
  [PaymentMode.venmo]: [testIds.Venmo, testIds.Venmo],
  [PaymentMode.afterPay]: [testIds.AfterPay, testIds.AfterPay_Selected],
  [PaymentMode.sofort]: [testIds.Sofort, testIds.Sofort],
  [PaymentMode.klarna]: [testIds.Klarna, testIds.Klarna_Selected],
  [PaymentMode.klarnaPayOverTime]: [testIds.KlarnaPayOverTime, testIds.KlarnaPayOverTime_Selected],
  [PaymentMode.klarnaPayNow]: [testIds.KlarnaPayNow, testIds.KlarnaPayNow_Selected],
  [PaymentMode.bancontact]: [testIds.Bancontact, testIds.Bancontact],
  [PaymentMode.ideal]: [testIds.Ideal, testIds.Ideal],
  [PaymentMode.eps]: [testIds.EPS, testIds.EPS],
  [PaymentMode.dotpay]: [testIds.Dotpay, testIds.Dotpay],
};
const cardTestIds = [testIds.CreditCardPayment, testIds.CreditCardPayment_Selected] as const;
const newCardTestIds = [testIds.NewCreditCard, testIds.NewCreditCard] as const;

function Label({ line: { card, mode, name }, checkout }: { line: PaymentLineData; checkout: Checkout }) {
  const Own = getLabelComponent(mode, checkout);
  if (name) return <Text style={CheckoutStyles.textSecondary}>{name}</Text>;
  if (Own) return <Own checkout={checkout} mode={mode} />;
  const { adyenCardInfo, cart, newCCInfo, venmoInfo } = checkout;
  return (
    <PaymentDetailsUI
      paymentMode={mode}
      expressPaymentDetails={card}
      orderTotal={cart.totalPriceWithTax?.value}
      deliveryAddress={cart.deliveryAddress}
      {...{ adyenCardInfo, newCCInfo, venmoInfo }}
    />
  );
}

type Props = { line: PaymentLineData; checkout: Checkout; isChosen: boolean; isBusy: boolean; onChoose: () => unknown };

/** A payment method that the shopper can select. */
export function PaymentLine({ line, checkout, isChosen, isBusy, onChoose }: Props) {
  const tr = useTr();
  const { card, mode, name, disabled } = line;
  const Link = linkComponents[mode];
  const number = card?.cardNumber ?? (mode === PaymentMode.newCC ? checkout.newCCInfo?.tokenInfo.maskedPan : undefined);
  const spoken = name ?? tr.string(getPaymentName(mode) ?? texts.CREDIT_OR_DEBIT_CARD);
  const [plainId, chosenId] = isNewCardInEurope(mode, checkout) ? newCardTestIds : (testIdsByMode[mode] ?? cardTestIds);
  return (
    <View style={CheckoutStyles.radioBoxWithAction}>
      <Checkbox
        preset={CheckboxPreset.circle}
        isSelected={isChosen}
        disabled={disabled || isBusy}
        label={<Label line={line} checkout={checkout} />}
        // Contains the card number, so that screen readers can distinguish several cards.
        accessibilityLabel={number ? `${spoken} ${trimCardNumber(number)}` : spoken}
        automationId={isChosen ? chosenId : plainId}
        style={styles.box}
        onDebouncedSelect={onChoose}
      />
      {Link && <Link checkout={checkout} mode={mode} />}
    </View>
  );
}

const styles = StyleSheet.create({
  /** The touch area is larger than the circle, so this margin aligns the circle with the text above. */
  box: { flexShrink: 1, flexGrow: 1, marginLeft: -13 },
  label: { ...CheckoutStyles.basicCenteredRow, gap: 8 },
  /** As wide as the logos of the other payment methods, so that all names are aligned. */
  mark: { width: 48, alignItems: 'center' },
});
