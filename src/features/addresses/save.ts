import { isAnswerLost } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { type TextKey, trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import { type Dispatch, getState } from '@/store';
import { addressEdition } from './editions';
import type { Values } from './model/values';
import type { Saved } from './types';

const { Checkout } = trKeys;

/** Keeps an address, and says what became of it. One that another phone has removed meanwhile is added anew. */
export async function save(
  dispatch: Dispatch,
  address: Values,
  edited: Address | undefined,
  isCheckoutMode: boolean,
): Promise<{ saved: Saved; text: TextKey }> {
  const { add, addressesOf, change, fetch } = addressEdition();
  if (!edited) return { saved: await add(dispatch, address, isCheckoutMode), text: Checkout.SHIPPING_ADDRESS_ADDED };
  const { id } = edited;
  try {
    const saved = await change(dispatch, { ...address, id }, isCheckoutMode);
    return { saved, text: Checkout.SHIPPING_ADDRESS_UPDATED };
  } catch (error) {
    // Who has no connection has waited long enough.
    if (isAnswerLost(error)) throw error;
    await fetch(dispatch).catch(ignore);
    if (addressesOf(getState())?.some((one) => one.id === id) ?? true) throw error;
  }
  const anew: Values = { ...address, id: undefined };
  const saved = await add(dispatch, anew, isCheckoutMode);
  return { saved, text: Checkout.SHIPPING_ADDRESS_SAVED_ANEW };
}
