import { type ComponentType, createElement, useState } from 'react';
import { afterPayPaymentURL, PaymentMode } from '@/commerce/payment';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { useWindowDimensions } from '@/platform/ui';
import { actionCreators, useAppDispatch } from '@/store';
import type { ShownError } from '@/ui/controls';
import { PopupStep, useUnsavedChanges } from '@/ui/popups';
import type { CheckoutPage, StepProps } from '../../page/types';
import { AfterpayCheckout } from './AfterpayCheckout';
import { PaymentError } from './PaymentError';
import { PaypalWebviewContainer } from './PaypalWebview';

const { Checkout: texts } = trKeys;

type Props = { page: CheckoutPage; onRefused: (error: ShownError) => void };

const PaypalPage = ({ page: { goTo }, onRefused }: Props) => (
  <PaypalWebviewContainer
    onGoToOverview={() => goTo({ step: 'overview' })}
    setPaypalError={(error) => onRefused(error as ShownError)}
  />
);

function AfterpayPage({ page: { checkout, goTo }, onRefused }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { height } = useWindowDimensions();
  const leave = () => goTo({ step: 'overview' });
  useUnsavedChanges(true);
  return (
    <AfterpayCheckout
      url={afterPayPaymentURL(checkout.afterPayToken ?? '')}
      style={{ height: height * 0.6, flexShrink: 1 }}
      activityIndicatorProps={{ size: 'large', color: palette.activityIndicatorGrey }}
      onSuccess={() => {
        actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.afterPay);
        leave();
      }}
      onFailure={() => onRefused({ uiMessage: tr.string(texts.PAYMENT_ERROR) })}
      onCancel={leave}
    />
  );
}

const providerPages: Record<StepProps<'payPage'>['place']['provider'], ComponentType<Props>> = {
  paypal: PaypalPage,
  afterPay: AfterpayPage,
};
const titles = { paypal: texts.PAYPAL_TITLE, afterPay: texts.AFTER_PAY };

/** Shows the pages of a payment provider until the payment has ended there. */
export function PayPage({ place: { provider }, page }: StepProps<'payPage'>) {
  const tr = useTr();
  const [error, setError] = useState<ShownError>();
  return (
    <PopupStep
      title={tr.string(titles[provider])}
      onBack={() => page.goTo({ step: 'overview' })}
      // The page is not in the scroll view of the step, because it scrolls by itself.
      footer={!error && createElement(providerPages[provider], { page, onRefused: setError })}
    >
      {error && <PaymentError error={error} onBack={() => page.goTo({ step: 'payment' })} />}
    </PopupStep>
  );
}
