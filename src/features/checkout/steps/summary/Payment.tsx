import { useEffect, useState } from 'react';
import { getPaymentValue, PaymentMode } from '@/commerce/payment';
import { credentialStore } from '@/core/credentialStore';
import { trKeys, useTr } from '@/i18n';
import { automation } from '@/ui/automation';
import { PaymentDetailsUI } from '@/ui/purchase';
import type { Checkout } from '../../model/checkout';
import { Section, TextLines } from './Section';

const testIds = automation.id.SelfCheckoutSummaryDetails;

/** The selected payment method. Nothing if a gift card covers the whole amount. */
export function Payment({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const [paypalEmail, setPaypalEmail] = useState<string>();
  const { applicablePayments, cart, paymentMode } = checkout;
  const isPaypal = paymentMode === PaymentMode.paypal;
  useEffect(() => {
    if (isPaypal) void credentialStore.getPaypalEmail().then((email) => setPaypalEmail(email || undefined));
  }, [isPaypal]);
  if (!paymentMode || paymentMode === PaymentMode.giftcard) return null;
  const name = getPaymentValue(paymentMode, applicablePayments);
  return (
    <Section
      label={tr.string(trKeys.OrderConfirmation.PAYMENT_INFO)}
      labelId={testIds.PaymentInfoLabel}
      automationId={testIds.PaymentDetailsContainer}
    >
      {name ? (
        <TextLines lines={[[name]]} />
      ) : (
        <PaymentDetailsUI
          paymentMode={paymentMode}
          expressPaymentDetails={cart.paymentInfo}
          newCCInfo={checkout.newCCInfo}
          adyenCardInfo={checkout.adyenCardInfo}
          venmoInfo={checkout.venmoInfo}
          orderTotal={cart.totalPriceWithTax?.value}
          deliveryAddress={cart.deliveryAddress}
        />
      )}
      {isPaypal && <TextLines lines={[[paypalEmail, testIds.PaypalText]]} />}
    </Section>
  );
}
