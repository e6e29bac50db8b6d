import { isSameAddress } from '@/commerce/addressRules';
import { isAnswerLost } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { type TextKey, trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import { type Dispatch, getState } from '@/store';
import { addressEdition } from './editions';
import type { Values } from './model/values';
import type { Saved } from './types';

const { Checkout } = trKeys;

/** What a connection sends a second time by itself stands in the book twice then: nobody has asked for that. */
async function add(dispatch: Dispatch, address: Values, isCheckoutMode: boolean): Promise<Saved> {
  const edition = addressEdition();
  const known = edition.addressesOf(getState());
  const saved = await edition.add(dispatch, address, isCheckoutMode);
  const added = (edition.addressesOf(getState()) ?? []).filter(
    (one) => known?.every(({ id }) => id !== one.id) && isSameAddress(one, saved.address),
  );
  // The bag may have a copy under an id of its own.
  const kept = added.find(({ id }) => id === saved.address.id) ?? added[0];
  for (const other of added) if (other !== kept) await edition.remove(dispatch, other).catch(ignore);
  return saved;
}

/** Keeps an address, and says what became of it. One that another phone has removed meanwhile is added anew. */
export async function save(
  dispatch: Dispatch,
  address: Values,
  edited: Address | undefined,
  isCheckoutMode: boolean,
): Promise<{ saved: Saved; text: TextKey }> {
  if (!edited) return { saved: await add(dispatch, address, isCheckoutMode), text: Checkout.SHIPPING_ADDRESS_ADDED };
  const { addressesOf, change, fetch } = addressEdition();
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
  const saved = await add(dispatch, { ...address, id: undefined }, isCheckoutMode);
  return { saved, text: Checkout.SHIPPING_ADDRESS_SAVED_ANEW };
}
