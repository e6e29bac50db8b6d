import { getGlobalProperties, sanitize, trackWithEvent } from '@/core/analytics';
import type { PaymentReply } from '@/records/india';

/** No event may stand in the way of a payment. */
const send = (name: string, properties: Record<string, unknown>) => {
  trackWithEvent(name, sanitize({ ...getGlobalProperties(), ...properties })).catch(() => {});
};

type Redirect = { redirectResult: string; orderNumber: string; paymentMethod: string; orderAmount: number };

/** The shopper has come back from the bank. */
export const trackPaymentRedirect = ({ redirectResult, orderNumber, paymentMethod, orderAmount }: Redirect) =>
  send('Payment Redirect Completed', {
    redirect_result: redirectResult,
    order_id: orderNumber,
    payment_method: paymentMethod,
    total: orderAmount,
  });

export const trackPaymentResult = ({ additionalData = {}, amount, ...reply }: PaymentReply) => {
  const { avsResult, fraudManualReview, fraudResultType, paymentMethod, refusalReasonRaw } = additionalData;
  send('Payment Result Completed', {
    payment_status: { avsResult, fraudManualReview, fraudResultType, paymentMethod, refusalReasonRaw },
    amount: { currency: amount?.currency, value: amount?.value },
    psp_reference: reply.pspReference,
    result_code: reply.resultCode,
    merchant_reference: reply.merchantReference,
    refusal_reason: reply.refusalReason,
  });
};
