import { trKeys, useTr } from '@/i18n';
import { useAppDispatch } from '@/store';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { addressEdition } from './editions';
import type { Values } from './model/values';
import type { AddressFormProps } from './types';

const { Checkout } = trKeys;

type Host = Pick<AddressFormProps, 'isCheckoutMode' | 'edited' | 'onSaved'>;

/** Keeps an entered address, with or without a check before, and leads on. Fails where it can't be saved. */
export function useSaveAddress({ isCheckoutMode, edited, onSaved }: Host) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  return async (address: Values) => {
    const { add, change } = addressEdition();
    const saved = await (edited
      ? change(dispatch, { ...address, id: edited.id }, isCheckoutMode)
      : add(dispatch, address, isCheckoutMode));
    ToastNotification(tr.string(edited ? Checkout.SHIPPING_ADDRESS_UPDATED : Checkout.SHIPPING_ADDRESS_ADDED));
    if (isStillHere()) onSaved(saved);
  };
}
