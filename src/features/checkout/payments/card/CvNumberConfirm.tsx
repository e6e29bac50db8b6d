import { useEffect, useRef } from 'react';
import { trimCardNumber } from '@/commerce/cards';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset, ErrorLabel } from '@/ui/controls';
import { defineSchema, regexSchemaPresets, TextInputField, textContentPresets, useForm } from '@/ui/forms';
import { getCardImage } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import type { StepProps } from '../../page/types';
import { type FormFocus, StepForm } from '../../steps/StepForm';

const { Checkout: texts, Common } = trKeys;

/** Asks for the security code of a saved card, because the code is never stored. It is only passed to the order. */
export function CvNumberConfirmContainer({ page }: StepProps<'securityCode'>) {
  const tr = useTr();
  const field = useRef<FormFocus>(null);
  const { checkout, goTo, order, refusal } = page;
  const { cardNumber, cardType } = checkout.cart.paymentInfo ?? {};
  const formik = useForm({
    initialValues: { cvNumber: '', cardType: cardType?.code?.toLowerCase() ?? '' },
    validationSchema: () =>
      defineSchema({ cvNumber: regexSchemaPresets(tr).cvv.required().label(tr.string(texts.CVV)) }),
    validateOnMount: true,
    onSubmit: ({ cvNumber }) => order({ cvNumber }),
  });
  useEffect(() => field.current?.first(), []);

  return (
    <StepForm
      ref={field}
      title={tr.string(texts.PAYMENT)}
      onBack={() => goTo({ step: 'overview' })}
      formik={formik}
      name="CvNumber"
      button={tr.string(Common.CONTINUE)}
      otherwise={
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(texts.USE_ANOTHER_PAYMENT)}
          onDebouncedPress={() => goTo({ step: 'payment' })}
        />
      }
    >
      {refusal && <ErrorLabel error={{ uiMessage: refusal }} />}
      <Text style={CheckoutStyles.error}>{tr.string(texts.PLEASE_REENTER_CVV)}</Text>
      <View style={CheckoutStyles.twoColumns}>
        <View style={[CheckoutStyles.twoColumnsLeft, styles.card]}>
          <Text style={CheckoutStyles.textSecondary}>{trimCardNumber(cardNumber)}</Text>
          {cardType?.code ? getCardImage(cardType.code) : null}
        </View>
        <View style={CheckoutStyles.twoColumnsRight}>
          <TextInputField
            {...textContentPresets.cvv}
            formik={formik}
            fieldName="cvNumber"
            maxLength={4}
            label={tr.string(texts.CVV)}
            onSubmitEditing={formik.submitForm}
            // The second press of a double press on "Place order" takes the focus from the new field. That is no
            // mistake of the shopper, so no error appears.
            onBlur={() => formik.values.cvNumber || formik.submitCount || formik.setFieldTouched('cvNumber', false)}
          />
        </View>
      </View>
    </StepForm>
  );
}

/** The row with the card is as high as the field beside it. */
const styles = StyleSheet.create({ card: { ...CheckoutStyles.basicCenteredRow, minHeight: 68, gap: 8 } });
