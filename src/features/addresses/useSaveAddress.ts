import { useTr } from '@/i18n';
import { useAppDispatch } from '@/store';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import type { Values } from './model/values';
import { save } from './save';
import type { AddressFormProps } from './types';

type Host = Pick<AddressFormProps, 'isCheckoutMode' | 'edited' | 'onSaved'>;

/** Keeps an entered address, with or without a check before, and leads on. Fails where it can't be saved. */
export function useSaveAddress({ isCheckoutMode, edited, onSaved }: Host) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  return async (address: Values) => {
    const { saved, text } = await save(dispatch, address, edited, isCheckoutMode);
    ToastNotification(tr.string(text));
    // The checkout's bag follows the address, also where the shopper has not waited for it.
    if (isCheckoutMode || isStillHere()) onSaved(saved);
  };
}
