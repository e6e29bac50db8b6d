import type { RefObject } from 'react';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, ErrorLabel } from '@/ui/controls';
import { CheckboxField, FormWrapper, SubmitButton } from '@/ui/forms';
import { CheckoutStyles } from '@/ui/styles';
import { addressEdition } from '../editions';
import type { useAddressForm } from '../useAddressForm';
import { useScrollToError } from '../useScrollToError';
import { FormFields } from './FormFields';

const { Checkout, Form, PaymentMethods } = trKeys;
const testIds = automation.id.ShippingAddressScreen;

type Props = {
  form: ReturnType<typeof useAddressForm>;
  isCheckoutMode: boolean;
  scroller: RefObject<ScrollViewInstance | null>;
};

export function AddressForm({ form, isCheckoutMode, scroller }: Props) {
  const tr = useTr();
  const edition = addressEdition();
  const isCheckingPlace = useAppSelector(({ pinCode }) => pinCode?.hasPendingRequest);
  const { formik, error, fields, savedCount, remove } = form;
  useScrollToError(error, scroller);
  const { title, automationId } = edition.saveButtons[remove ? 'edit' : 'add'];
  const asksToKeep = edition.isSavingOptional && isCheckoutMode && !remove;
  const notice = (
    <Text testID={testIds.AllFieldsRequired} style={CheckoutStyles.textNoticeSpaceTop}>
      {tr.string(Form.REQUIRED_FIELDS)}
    </Text>
  );
  return (
    <FormWrapper
      formik={formik}
      parentRef={scroller}
      inputAccessoryViewID="AddEditShippingAddress"
      contentContainerStyle={styles.content}
    >
      {!edition.hasNoticeBelow && notice}
      <ErrorLabel error={error} />
      <FormFields fields={fields} formik={formik} />
      {edition.hasNoticeBelow && notice}
      {asksToKeep && (
        <CheckboxField
          formik={formik}
          fieldName="visibleInAddressBook"
          inline
          label={tr.string(Checkout.SAVE_SHIPPING_ADDRESS)}
          automationId={testIds.SaveAddressChebox}
        />
      )}
      {savedCount > 0 && (!asksToKeep || formik.values.visibleInAddressBook) && (
        <CheckboxField
          formik={formik}
          fieldName="defaultAddress"
          inline
          label={tr.string(savedCount > 1 ? Checkout.MAKE_DEFAULT : PaymentMethods.SAVE_AS_DEFAULT)}
          automationId={testIds.MakeDefaultCheckbox}
        />
      )}
      <SubmitButton
        formik={formik}
        title={tr.string(title)}
        loading={isCheckingPlace}
        automationId={automationId}
        style={styles.button}
      />
      {remove && (
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(Checkout.REMOVE_ADDRESS)}
          loading={formik.isSubmitting}
          automationId={testIds.RemoveAddressButton}
          style={styles.button}
          onDebouncedPress={remove}
        />
      )}
    </FormWrapper>
  );
}

const styles = StyleSheet.create({
  content: { marginHorizontal: 0, paddingBottom: 24 },
  button: { marginTop: 16 },
});
