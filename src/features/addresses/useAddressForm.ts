import { useState } from 'react';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { useSingleFlight } from '@/core/waiting';
import { trKeys, useTr } from '@/i18n';
import type { Address } from '@/records/address';
import { getState, useAppDispatch, useAppSelector } from '@/store';
import { useForm } from '@/ui/forms';
import { showConfirmPopup, showPopup, useUnsavedChanges } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { addressEdition } from './editions';
import { type AddressValues, createInitialValues, isAddressUnchanged, toSavedValues } from './model/addressValues';
import { createAddressSchema, keepInCountry } from './model/place';
import type { AddressFormProps } from './types';
import { useCountry } from './useCountry';
import { useSaveAddress } from './useSaveAddress';

const { Checkout, Common } = trKeys;

/** The state and the actions of the address form. They are kept while the shopper looks at the pickup points. */
export function useAddressForm({
  isCheckoutMode,
  edited,
  entered,
  onCheck,
  onSaved,
  onLeave,
}: Omit<AddressFormProps, 'onPickupPoint'>) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const edition = addressEdition();
  const isStillHere = useStillHere();
  const member = useAppSelector(({ user }) => user.data);
  const saved = useAppSelector(edition.addressesOf);
  const country = useCountry();
  const fields = edition.fields(country.isocode);
  const isSavingOptional = edition.isSavingOptional && isCheckoutMode;
  const [initialValues] = useState(() =>
    createInitialValues({ fields, country, edited, entered, member, saved, isSavingOptional }),
  );

  // In the checkout, an address that exists only in the bag is corrected as `entered`.
  const original = edited ?? entered;

  const save = useSaveAddress({ isCheckoutMode, edited, onSaved });

  const formik = useForm<AddressValues>({
    initialValues,
    validationSchema: () => createAddressSchema(edition.fields, tr, original),
    validateOnMount: true,
    async onSubmit(typed, form) {
      form.setStatus(undefined);
      if (!isStillHere()) return;
      const values = toSavedValues(fields, keepInCountry(typed, original));
      if (edited && isAddressUnchanged(fields, values, edited)) return void onLeave();
      if (edition.needsVerification) return void onCheck(values, edited);
      await save(values).catch((error: unknown) => form.setStatus(createAndLogVellsError(error)));
    },
  });

  // If the shopper comes back from the verification, the entered values are not saved yet, although the form counts
  // them as unchanged.
  useUnsavedChanges(entered !== undefined);

  async function remove(address: Address) {
    if (!(await showConfirmPopup()) || !isStillHere()) return;
    formik.setStatus(undefined);
    formik.setSubmitting(true);
    const isRemoved = await edition.remove(dispatch, address).then(
      () => true,
      (error: unknown) => {
        formik.setStatus(createAndLogVellsError({ devNote: 'Could not remove address.', error }));
        return false;
      },
    );
    formik.setSubmitting(false);
    if (!isRemoved) return;
    ToastNotification(tr.string(Checkout.SHIPPING_ADDRESS_REMOVED));
    if (isStillHere()) onLeave();
  }
  const removeOnce = useSingleFlight();

  async function leave() {
    // If the shopper comes back from the verification, the entered values are not saved yet, unless the bag already
    // uses them.
    const inBag = getState().cart.data.deliveryAddress;
    const isUnsaved = entered && !(inBag && isAddressUnchanged(fields, entered, inBag));
    if (edition.asksBeforeLeaving && (formik.dirty || isUnsaved)) {
      const message = `${tr.string(Checkout.SAVE_CHANGES)}?`;
      const texts = {
        message,
        subMessage: `${tr.string(Checkout.UNSAVED_CHANGES)}.`,
        confirmText: tr.string(Common.SAVE),
        cancelText: tr.string(Common.DONT_SAVE),
      };
      const options = { cancelOnBackPressed: true, spokenTitle: message };
      const wantsToSave = await showPopup('ConfirmPopup', texts, options).catch(ignore);
      // If the shopper presses back again, the popup closes without an answer. The form then stays open and keeps the
      // input.
      if (wantsToSave === undefined || !isStillHere()) return;
      if (wantsToSave) return void formik.submitForm();
    }
    onLeave();
  }

  return {
    formik,
    error: formik.status as VellsException | undefined,
    fields,
    savedCount: saved?.length ?? 0,
    leave,
    remove: edited && (() => removeOnce(() => remove(edited))),
  };
}
