import { type Ref, type RefObject, useImperativeHandle, useRef } from 'react';
import { useTr } from '@/i18n';
import type { ScrollViewInstance } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { FormWrapper, useForm } from '@/ui/forms';
import type { CheckoutPage } from '../../page/types';
import type { Payments } from '../types';
import { BillingAddress } from './BillingAddress';
import { createBillingSchema, getInitialBillingValues, toBillingAddress } from './values';

const { BillingAddress: heading, BillingSameAsShipping, DeliveryAddress, ...ofStep } = automation.id.PaymentDetails;
const ids = {
  BillingAddress: heading,
  BillingSameAsShipping,
  Address: DeliveryAddress,
  RequireFields: ofStep.RequiredFieldLabelTest,
};
const addressLineTestIds = {
  name: ofStep.FullName,
  line1: ofStep.AddressLineOne,
  line2: ofStep.AddressLineTwo,
  town: ofStep.TownCountryPostalCode,
};

/** `confirm` resolves to true if the address is complete and was saved. Otherwise the form shows what is missing. */
export type BillingFormHandle = { confirm: () => Promise<boolean> };

type Props = {
  ref: Ref<BillingFormHandle>;
  page: CheckoutPage;
  billing: NonNullable<Payments['billing']>;
  scroller: RefObject<ScrollViewInstance | null>;
};

/** The form below the payment methods, for those that need a billing address. */
export function BillingForm({ ref, page: { checkout, tools }, billing, scroller }: Props) {
  const tr = useTr();
  const isSaved = useRef(false);
  const formik = useForm({
    initialValues: getInitialBillingValues(checkout, billing.known(checkout)),
    validationSchema: () => createBillingSchema(tr, billing.fields),
    onSubmit(values) {
      const { billingSameAsShipping: isShared, email } = values;
      const address = toBillingAddress(values, checkout);
      billing.save(tools.dispatch, isShared ? address : { ...address, email }, isShared);
      isSaved.current = true;
    },
  });
  useImperativeHandle(ref, () => ({
    async confirm() {
      isSaved.current = false;
      await formik.submitForm();
      return isSaved.current;
    },
  }));
  return (
    <FormWrapper
      formik={formik}
      inputAccessoryViewID="BillingAddress"
      parentRef={scroller}
      contentContainerStyle={{ marginHorizontal: 0 }}
    >
      <BillingAddress formik={formik} fields={billing.fields} {...{ checkout, ids, lineIds: addressLineTestIds }} />
    </FormWrapper>
  );
}
