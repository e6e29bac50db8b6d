import { PaymentMode } from '@/commerce/payment';
import type { Address } from '@/records/address';
import { chainActionCreators } from '@/store';
import type { Tools } from './types';

// What a member has saved is there without being asked for.

export async function takeDefaultAddress({ dispatch }: Tools, sendTo: (address: Address) => Promise<unknown>) {
  const { addresses = [] } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  const address = addresses.find(({ defaultAddress }) => defaultAddress);
  if (address) await sendTo(address);
}

export async function takeDefaultCard({ dispatch, read }: Tools) {
  const { cart, paymentMode, savedCards } = read();
  if (paymentMode !== PaymentMode.expressAndDefault || cart.paymentInfo) return;
  const card = savedCards.find(({ defaultPayment }) => defaultPayment);
  if (card) await chainActionCreators().cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card.id });
}
