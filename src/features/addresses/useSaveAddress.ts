import { trKeys, useTr } from '@/i18n';
import { useAppDispatch } from '@/store';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { addressEdition } from './editions';
import type { Values } from './model/values';
import type { AddressFormProps } from './types';

type Host = Pick<AddressFormProps, 'isCheckoutMode' | 'edited' | 'onSaved'>;

const { SHIPPING_ADDRESS_ADDED, SHIPPING_ADDRESS_UPDATED } = trKeys.Checkout;

/** Keeps an entered address, with or without a check before, and leads on. Fails where it can't be saved. */
export function useSaveAddress({ isCheckoutMode, edited, onSaved }: Host) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  return async (address: Values) => {
    const { add, change } = addressEdition();
    const saved = edited
      ? await change(dispatch, { ...address, id: edited.id }, isCheckoutMode)
      : await add(dispatch, address, isCheckoutMode);
    ToastNotification(tr.string(edited ? SHIPPING_ADDRESS_UPDATED : SHIPPING_ADDRESS_ADDED));
    // The checkout's bag follows the address, also where the shopper has not waited for it.
    if (isCheckoutMode || isStillHere()) onSaved(saved);
  };
}
