import { useEffect, useEffectEvent, useState } from 'react';
import { normaliseVerification } from '@/commerce/addressVerification';
import { useSingleFlight } from '@/core/waiting';
import { chainActionCreators, type Dispatch, getState, useAppDispatch } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { addressEdition } from './editions';
import type { Values } from './model/values';
import type { AddressCheckProps } from './types';
import { useSaveAddress } from './useSaveAddress';

/** `suggestions`: what the shopper chooses from. Not there where the address is fine, or nobody asks. */
type Verdict = { isSure: boolean; commercial?: boolean; suggestions?: Values[] };

/** The address service knows many addresses, but not all: who lives where it knows nothing can go on all the same. */
async function askService(dispatch: Dispatch, entered: Values): Promise<Verdict> {
  const reply = await chainActionCreators()
    .addresses.verifyAddress(dispatch, entered)
    .catch(() => undefined);
  if (!reply) return { isSure: false, suggestions: [] };
  const { avsVerified, commercial, recommendedAddresses = [] } = normaliseVerification(reply, entered);
  if (avsVerified) return { isSure: true, commercial };
  const suggestions = recommendedAddresses.map(({ address: { saved: _isNoAddress, ...address } }) => ({
    ...address,
    visibleInAddressBook: entered.visibleInAddressBook,
  }));
  return { isSure: false, suggestions: suggestions.filter(({ line1 }) => line1) };
}

/** Has an address checked and saves it: as it is if that is fine, else as the shopper decides. */
export function useAddressCheck({ entered, ...host }: AddressCheckProps) {
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const [verdict, setVerdict] = useState<Verdict>();
  const [isSaving, setIsSaving] = useState(false);
  const once = useSingleFlight();
  const saveAddress = useSaveAddress(host);

  async function save(address: Values, { isSure, commercial }: Verdict) {
    setIsSaving(true);
    const isSaved = await saveAddress({
      ...address,
      lastName: address.lastName || address.firstName,
      avsVerified: isSure,
      commercial,
    }).then(
      () => true,
      (error: unknown) => {
        void showErrorPopup(error);
        return false;
      },
    );
    setIsSaving(false);
    return isSaved;
  }

  const check = useEffectEvent(async () => {
    const isAsked = addressEdition().isChecked?.(getState().baseStore.data);
    const found = isAsked ? await askService(dispatch, entered) : { isSure: false };
    if (!isStillHere()) return;
    // What could not be saved stays before the shopper, who can try again.
    if (found.suggestions || !(await save(entered, found))) setVerdict(found);
  });
  useEffect(() => void once(check), [once]);

  return {
    /** Not there while the address is checked, or saved at once. */
    verdict,
    isSaving,
    save: (address: Values, verdict: Verdict) => once(async () => void (await save(address, verdict))),
  };
}
