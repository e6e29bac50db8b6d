import type { VellsClient } from '@/core/client';
import { userDataSourceFactory as americanUserFactory } from '../user';
import { adyenDataSourceFactory } from './adyen';
import { raffleEntrySweepstakesFactory } from './loyalty';

/** In Europe, the payment provider stores the cards. So the provider's operations replace those of the shop. */
export function userDataSourceFactory(client: VellsClient) {
  const { afterPayCreateOrder, entrySweepstakes, fetchBenefits, updatePaymentInfo, ...shared } =
    americanUserFactory(client);
  const { fetchAdyenPaymentDetails, removeAdyenPaymentDetail } = adyenDataSourceFactory(client);
  return {
    ...shared,
    fetchPaymentInfos: fetchAdyenPaymentDetails,
    removePaymentInfo: removeAdyenPaymentDetail,
    raffleEntrySweepstakes: raffleEntrySweepstakesFactory(client),
  };
}
