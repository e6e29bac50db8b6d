import { useRef, useState } from 'react';
import { normalisePhone } from '@/commerce/phones';
import { createAndLogVellsError } from '@/core/errors';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text } from '@/platform/ui';
import type { PickupLocation } from '@/records/store';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { ErrorLabel, type ShownError } from '@/ui/controls';
import { FormWrapper, SubmitButton, useForm } from '@/ui/forms';
import { PopupStep } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { CheckoutStyles } from '@/ui/styles';
import { createFieldSchema, type Field } from '../model/fields';
import type { PickupContactProps } from '../types';
import { useScrollToError } from '../useScrollToError';
import { FormFields } from './FormFields';

const { Checkout, Common, Error: errors, Form } = trKeys;

const fields: Field<'firstName' | 'lastName' | 'phone' | 'email'>[] = [
  {
    name: 'firstName',
    label: Form.FIRST_NAME,
    preset: 'firstName',
    rule: ({ noNumbers }, tr) => noNumbers.required().min(2, tr.string(errors.FORM_MORE_LETTER)),
  },
  { name: 'lastName', label: Form.LAST_NAME, preset: 'lastName', rule: ({ noNumbers }) => noNumbers.required() },
  {
    name: 'phone',
    label: Form.PHONE_NUMBER,
    preset: 'phone',
    normalise: normalisePhone,
    rule: ({ vkePhone }) => vkePhone.required(),
  },
  { name: 'email', label: Form.EMAIL, preset: 'email', rule: ({ email }) => email.required() },
];

/** Converts a pickup point to a delivery address for the bag, still without the person who picks up the parcel. */
const toDeliveryAddress = (point: PickupLocation) => ({
  storeId: point.storeId,
  cnCVendorCode: (point.storeType ?? '').toUpperCase(),
  companyName: point.storeName,
  cnC: true,
  line1: point.addLine1,
  line2: point.addLine2 ?? '',
  postalCode: point.postcode,
  town: point.city,
  colissimoStoreType: point.colissimoStoreType ?? '',
  country: { isocode: point.country },
  avsVerified: true,
});

/** Asks who picks up the parcel at the pickup point. */
export function PickupContactInfoScreen({ location, onSaved, onLeave }: PickupContactProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const scroller = useRef<ScrollViewInstance>(null);
  const inBag = useAppSelector(({ cart }) => cart.data.deliveryAddress);
  const [initialValues] = useState(() => ({
    firstName: inBag?.firstName ?? '',
    lastName: inBag?.lastName ?? '',
    phone: normalisePhone(inBag?.phone ?? ''),
    email: inBag?.email ?? '',
  }));

  const formik = useForm({
    initialValues,
    validationSchema: () => createFieldSchema(fields, tr),
    validateOnMount: true,
    async onSubmit(contact, form) {
      form.setStatus(undefined);
      if (!isStillHere()) return;
      const isSaved = await chainActionCreators()
        .pickupContactInfo.pickupContactInfo(dispatch, { ...toDeliveryAddress(location), ...contact })
        .then(
          () => true,
          (error: unknown) => void form.setStatus(createAndLogVellsError(error)),
        );
      // The bag is now delivered to the pickup point. So `onSaved` is called even if the shopper has left this step.
      if (isSaved) onSaved();
    },
  });
  useScrollToError(formik.status, scroller);
  return (
    <PopupStep
      title={tr.string(Checkout.ADD_PICKUP_LOCATION_TITLE)}
      onBack={onLeave}
      scroller={scroller}
      contentStyle={CheckoutStyles.content}
      footer={<SubmitButton formik={formik} title={tr.string(Common.CONTINUE)} style={styles.button} />}
    >
      <Text role="heading" style={[CheckoutStyles.textPrimary, CheckoutStyles.lineBreak16, styles.heading]}>
        {tr.string(Checkout.PICKUP_CONTACT_INFORMATION)}
      </Text>
      <FormWrapper
        formik={formik}
        parentRef={scroller}
        inputAccessoryViewID="PickupContactInfo"
        contentContainerStyle={styles.form}
      >
        <ErrorLabel error={formik.status as ShownError | undefined} />
        <FormFields fields={fields} formik={formik} />
      </FormWrapper>
    </PopupStep>
  );
}

const styles = StyleSheet.create({
  heading: { marginBottom: 8 },
  form: { marginHorizontal: 0 },
  button: { marginHorizontal: 24, marginVertical: 16 },
});
