import { useEffect, useEffectEvent, useState } from 'react';
import { normaliseVerification } from '@/commerce/addressVerification';
import { useOnlyOnce } from '@/core/waiting';
import { chainActionCreators, type Dispatch, getState, useAppDispatch } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { addressEdition } from './editions';
import type { Values } from './model/values';
import type { AddressCheckProps } from './types';
import { useSaveAddress } from './useSaveAddress';

type Found = { address: Values; isSure: boolean; commercial?: boolean } | { suggestions: Values[] };

/** The address service knows many addresses, but not all: who lives where it knows nothing can go on all the same. */
async function askService(dispatch: Dispatch, entered: Values): Promise<Found> {
  const { line1 = '', line2, town = '', postalCode = '', region, country = { isocode: '' } } = entered;
  const asked = { line1, line2, town, postalCode, region: region?.isocodeShort, country };
  const reply = await chainActionCreators()
    .addresses.verifyAddress(dispatch, asked)
    .catch(() => undefined);
  if (!reply) return { suggestions: [] };
  const { avsVerified, commercial, recommendedAddresses = [] } = normaliseVerification(reply, entered);
  if (avsVerified) return { address: entered, isSure: true, commercial };
  const suggestions = recommendedAddresses.map(({ address: { saved: _isNoAddress, ...address } }) => ({
    ...address,
    visibleInAddressBook: entered.visibleInAddressBook,
  }));
  return { suggestions: suggestions.filter(({ line1 }) => line1) };
}

/** Has an address checked and saves it: as it is if that is fine, else as the shopper decides. */
export function useAddressCheck({ entered, ...host }: AddressCheckProps) {
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const [suggestions, setSuggestions] = useState<Values[]>();
  const [isSaving, setIsSaving] = useState(false);
  const once = useOnlyOnce();
  const saveAddress = useSaveAddress(host);

  async function save(address: Values, avsVerified: boolean, commercial?: boolean) {
    setIsSaving(true);
    await saveAddress({
      ...address,
      lastName: address.lastName || address.firstName,
      avsVerified,
      commercial,
    }).catch((error: unknown) => {
      if (isStillHere()) void showErrorPopup(error);
      // The shopper sees the address and can try again.
      setSuggestions((shown) => shown ?? []);
    });
    setIsSaving(false);
  }

  const check = useEffectEvent(async () => {
    const isAsked = addressEdition().isChecked?.(getState().baseStore.data);
    const found = isAsked ? await askService(dispatch, entered) : { address: entered, isSure: false };
    if (!isStillHere()) return;
    if ('suggestions' in found) setSuggestions(found.suggestions);
    else await save(found.address, found.isSure, found.commercial);
  });
  useEffect(() => void once(check), [once]);

  return {
    /** Not there while the address is checked, or saved at once. */
    suggestions,
    isSaving,
    save: (address: Values, isSure: boolean) => once(() => save(address, isSure)),
  };
}
