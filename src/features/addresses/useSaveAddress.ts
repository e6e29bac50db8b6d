import { trKeys, useTr } from '@/i18n';
import { useAppDispatch } from '@/store';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { addressEdition } from './editions';
import type { AddressValues } from './model/addressValues';
import type { AddressFormProps } from './types';

type SaveOptions = Pick<AddressFormProps, 'isCheckoutMode' | 'edited' | 'onSaved'>;

const { SHIPPING_ADDRESS_ADDED, SHIPPING_ADDRESS_UPDATED } = trKeys.Checkout;

/**
 * Returns a function that saves an entered address and then calls `onSaved`. It rejects if the address cannot be saved.
 */
export function useSaveAddress({ isCheckoutMode, edited, onSaved }: SaveOptions) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  return async (address: AddressValues) => {
    const { add, change } = addressEdition();
    const saved = edited
      ? await change(dispatch, { ...address, id: edited.id }, isCheckoutMode)
      : await add(dispatch, address, isCheckoutMode);
    ToastNotification(tr.string(edited ? SHIPPING_ADDRESS_UPDATED : SHIPPING_ADDRESS_ADDED));
    // In the checkout, `onSaved` may also update the bag, so it must run even if the shopper has left this step.
    if (isCheckoutMode || isStillHere()) onSaved(saved);
  };
}
