import type { ComponentProps } from 'react';
import { type Field, FormFields } from '@/features/addresses';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CheckboxField, type FormHandle } from '@/ui/forms';
import { AddressLines } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import type { Checkout } from '../../model/checkout';
import { type BillingValues, canBillToDeliveryAddress, isShippedToAddress } from './values';

const { Checkout: texts, Form } = trKeys;

type Props = {
  formik: FormHandle & { values: BillingValues };
  fields: readonly Field[];
  checkout: Checkout;
  ids: Partial<Record<'BillingAddress' | 'ErrorText' | 'BillingSameAsShipping' | 'Address' | 'RequireFields', string>>;
  lineIds?: ComponentProps<typeof AddressLines>['lineIds'];
  /**
   * If there is no delivery address yet, the card form disables the checkbox for using it as the billing address, and
   * explains why. The payment step just hides the checkbox.
   */
  isInCardForm?: boolean;
};

/** The billing address: the same as the delivery address, or another one. */
export function BillingAddress({ formik, fields, checkout, ids, lineIds, isInCardForm = false }: Props) {
  const tr = useTr();
  const { deliveryAddress } = checkout.cart;
  const isShareable = canBillToDeliveryAddress(checkout);
  const isExplained = isInCardForm && isShippedToAddress(checkout);
  const notice = (
    <Text style={CheckoutStyles.textNoticeSpaceTop} testID={ids.RequireFields}>
      {tr.string(Form.REQUIRED_FIELDS)}
    </Text>
  );
  return (
    <>
      <Text role="heading" style={styles.heading} testID={ids.BillingAddress}>
        {tr.string(texts.BILLING_ADDRESS)}
      </Text>
      {isExplained && !isShareable && (
        <Text style={CheckoutStyles.error} testID={ids.ErrorText}>
          {tr.string(texts.SAME_AS_SHIPPING_ADDRESS_DISABLED)}
        </Text>
      )}
      {(isExplained || isShareable) && (
        <CheckboxField
          formik={formik}
          fieldName="billingSameAsShipping"
          inline
          disabled={!isShareable}
          label={tr.string(texts.SAME_AS_SHIPPING_ADDRESS)}
          automationId={ids.BillingSameAsShipping}
        />
      )}
      {formik.values.billingSameAsShipping && deliveryAddress ? (
        <View style={styles.shared}>
          <AddressLines address={deliveryAddress} automationId={ids.Address} lineIds={lineIds} />
        </View>
      ) : (
        <>
          {isInCardForm && notice}
          <FormFields fields={fields} formik={formik} />
          {!isInCardForm && notice}
        </>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  heading: { ...CheckoutStyles.textPrimary, marginTop: 24 },
  shared: { paddingLeft: 32, paddingBottom: 8 },
});
