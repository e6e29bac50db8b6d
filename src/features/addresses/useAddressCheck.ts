import { useEffect, useEffectEvent, useState } from 'react';
import { completeSuggestedAddresses } from '@/commerce/addressVerification';
import { useSingleFlight } from '@/core/waiting';
import { chainActionCreators, type Dispatch, getState, useAppDispatch } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { addressEdition } from './editions';
import type { AddressValues } from './model/addressValues';
import type { AddressCheckProps } from './types';
import { useSaveAddress } from './useSaveAddress';

/**
 * `suggestions` are the addresses that the shopper can choose from. They are missing if the address is correct or does
 * not need to be checked.
 */
type VerificationResult = { isVerified: boolean; commercial?: boolean; suggestions?: AddressValues[] };

/**
 * Asks the address service about the entered address. The service does not know all addresses. If it fails or finds
 * nothing, the shopper can still use the entered address.
 */
async function verifyWithService(dispatch: Dispatch, entered: AddressValues): Promise<VerificationResult> {
  const reply = await chainActionCreators()
    .addresses.verifyAddress(dispatch, entered)
    .catch(() => undefined);
  if (!reply) return { isVerified: false, suggestions: [] };
  const { avsVerified, commercial, recommendedAddresses = [] } = completeSuggestedAddresses(reply, entered);
  if (avsVerified) return { isVerified: true, commercial };
  const suggestions = recommendedAddresses.map(({ address: { saved: _isNoAddress, ...address } }) => ({
    ...address,
    visibleInAddressBook: entered.visibleInAddressBook,
  }));
  return { isVerified: false, suggestions: suggestions.filter(({ line1 }) => line1) };
}

/** Checks an address and saves it. If the service does not confirm the address, the shopper decides what to save. */
export function useAddressCheck({ entered, ...host }: AddressCheckProps) {
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const [verdict, setVerdict] = useState<VerificationResult>();
  const [isSaving, setIsSaving] = useState(false);
  const singleFlight = useSingleFlight();
  const saveAddress = useSaveAddress(host);

  async function save(address: AddressValues, { isVerified, commercial }: VerificationResult) {
    setIsSaving(true);
    const isSaved = await saveAddress({
      ...address,
      lastName: address.lastName || address.firstName,
      avsVerified: isVerified,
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
    const isAsked = addressEdition().needsVerification?.(getState().baseStore.data);
    const result = isAsked ? await verifyWithService(dispatch, entered) : { isVerified: false };
    if (!isStillHere()) return;
    // If saving fails, the address stays on the screen, so that the shopper can try again.
    if (result.suggestions || !(await save(entered, result))) setVerdict(result);
  });
  useEffect(() => void singleFlight(check), [singleFlight]);

  return {
    /**
     * The result of the check. Undefined until the shopper has to decide what to save, or can try again after a
     * failure.
     */
    verdict,
    isSaving,
    save: (address: AddressValues, verdict: VerificationResult) =>
      singleFlight(async () => void (await save(address, verdict))),
  };
}
