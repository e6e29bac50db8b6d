import { getGlobalProperties } from '@/core/analytics';
import { sendEvent, sendNamedEvent } from '@/core/analytics/send';
import { type BagOrOrderEntry, toEventProducts } from './flatten';

export const PaymentMethod = { VENMO: 'venmo' } as const;
export const PaymentSelectionEvent = {
  REMOVE: 'Payment Method Removed',
  SELECTED: 'Payment Method Selected',
} as const;

export const trackPaymentSelection = (
  event: (typeof PaymentSelectionEvent)[keyof typeof PaymentSelectionEvent],
  order_payment_method: string,
  entries: BagOrOrderEntry[],
) => sendEvent(event, { ...getGlobalProperties(), products: toEventProducts(entries), order_payment_method });

export const trackPaymentInfoEntered = (payment_method: string, order_id: string) =>
  sendEvent('Payment Info Entered', { order_id, payment_method });

type Redirect = { redirectResult?: string; orderNumber: string; paymentMethod: string; orderAmount: number };

/** Reports that the shopper has returned from the page of a bank or a wallet, or has closed it. */
export const trackPaymentRedirect = ({ redirectResult, orderNumber, paymentMethod, orderAmount }: Redirect) =>
  sendNamedEvent('Payment Redirect Completed', {
    ...getGlobalProperties(),
    redirect_result: redirectResult,
    order_id: orderNumber,
    payment_method: paymentMethod,
    total: orderAmount,
  });

type PaymentResult = {
  additionalData?: {
    avsResult?: string;
    fraudManualReview?: string;
    fraudResultType?: string;
    paymentMethod?: string;
    refusalReasonRaw?: string;
  };
  amount?: { currency?: string; value?: number };
  pspReference?: string;
  resultCode?: string;
  merchantReference?: string;
  refusalReason?: string;
};

export function trackPaymentResult({ additionalData = {}, amount = {}, ...result }: PaymentResult) {
  const { avsResult, fraudManualReview, fraudResultType, paymentMethod, refusalReasonRaw } = additionalData;
  sendNamedEvent('Payment Result Completed', {
    ...getGlobalProperties(),
    payment_status: { avsResult, fraudManualReview, fraudResultType, paymentMethod, refusalReasonRaw },
    amount: { currency: amount.currency, value: amount.value },
    psp_reference: result.pspReference,
    result_code: result.resultCode,
    merchant_reference: result.merchantReference,
    refusal_reason: result.refusalReason,
  });
}
