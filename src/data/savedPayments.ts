import isMatch from 'lodash/isMatch';
import { saveVenmoPayment } from '@/core/featureFlags';
import type { PaymentInfo, PaymentInfoList } from '@/records/payment';
import { accountUrl, operation, path, userHeaders } from './operation';

export const fetchPaymentInfosFactory = operation<[], PaymentInfoList>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/paymentdetails?fields=FULL&saved=true`,
  query: () => ({ includeVenmo: saveVenmoPayment(), saved: true }),
  headers: userHeaders,
  lists: ['payments'],
});

export type PaymentInfoChange = { paymentInfoId: string; paymentDetails: Partial<PaymentInfo> };

export const updatePaymentInfoApiFactory = operation<[change: PaymentInfoChange], unknown>({
  method: 'patch',
  expects: 'anything',
  url: (client, { paymentInfoId }) => accountUrl(client) + path`/paymentdetails/${paymentInfoId}`,
  headers: userHeaders,
  body: (_client, { paymentDetails }) => paymentDetails,
  recoverLostAnswer: async (client, { paymentInfoId, paymentDetails }) =>
    (await fetchPaymentInfosFactory(client)()).payments.some(
      (payment) => payment.id === paymentInfoId && isMatch(payment, paymentDetails),
    ),
  allowedStatuses: [200, 204],
});

export const removePaymentInfoApiFactory = operation<[payment: { paymentDetailsId: string }], unknown>({
  method: 'delete',
  expects: 'anything',
  url: (client, { paymentDetailsId }) => accountUrl(client) + path`/paymentdetails/${paymentDetailsId}`,
  headers: userHeaders,
  recoverLostAnswer: async (client, { paymentDetailsId }) =>
    (await fetchPaymentInfosFactory(client)()).payments.every(({ id }) => id !== paymentDetailsId),
  allowedStatuses: [200, 204],
});
