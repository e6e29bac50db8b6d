import { type ReactNode, useEffect, useRef } from 'react';
import { rupayRegex } from '@/commerce/addressRules';
import { checkCardNumber } from '@/commerce/cardNumbers';
import { digitsOnly } from '@/commerce/inputMask';
import { SvgRes } from '@/design/resources';
import { edition, isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, ErrorLabel, type ShownError } from '@/ui/controls';
import { CheckboxField, TextInputField, textContentPresets } from '@/ui/forms';
import { getCardImage } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import type { StepProps } from '../../page/types';
import { type FormFocus, StepForm } from '../../steps/StepForm';
import { BillingAddress } from '../billing/BillingAddress';
import { maskCreditCard } from './fields';
import { useCardForm } from './useCardForm';

const { Checkout: texts, Common } = trKeys;
const testIds = automation.id.SelfCheckoutCCForm;
// Removes `BillingAddress`, because the street field already uses this ID.
const { BillingAddress: _ofStreet, ...billingIds } = testIds;
const addressLineTestIds = { name: testIds.FullName, line1: testIds.LineOne };

type Formik = ReturnType<typeof useCardForm>['formik'];

const Columns = ({ left, right }: { left: ReactNode; right: ReactNode }) => (
  <View style={CheckoutStyles.twoColumns}>
    <View style={CheckoutStyles.twoColumnsLeft}>{left}</View>
    <View style={CheckoutStyles.twoColumnsRight}>{right}</View>
  </View>
);

const brandCodes: Readonly<Record<string, string>> = { 'american-express': 'amex', 'diners-club': 'dinersclub' };

function getCardBrand(number: string) {
  const { type } = checkCardNumber(number);
  // Some numbers can belong to a Maestro or a RuPay card. In India, such a card is a RuPay card.
  const isRupay = isMerak && type === 'maestro' && rupayRegex.test(digitsOnly(number));
  return isRupay ? 'rupay' : type && (brandCodes[type] ?? type);
}

function Brand({ number }: { number: string }) {
  const brand = getCardBrand(number);
  return (
    <View style={styles.brand} testID={testIds.CardImage}>
      {brand ? getCardImage(brand) : <SvgRes.CreditCard aria-hidden />}
    </View>
  );
}

function CardFields({ formik, hasSavedCards }: { formik: Formik; hasSavedCards: boolean }) {
  const tr = useTr();
  const { cardNumber, saveCard } = formik.values;
  return (
    <>
      <TextInputField
        {...textContentPresets.cardNumber}
        formik={formik}
        fieldName="cardNumber"
        isCreditCard
        formatWhenBlurred={maskCreditCard}
        label={tr.string(texts.CARD_NUMBER)}
        automationId={testIds.CardNumber}
        validationIcon={() => <Brand number={cardNumber} />}
      />
      <Columns
        left={
          <TextInputField
            {...textContentPresets.expiration}
            formik={formik}
            fieldName="expiration"
            format="mm/yy"
            label={`${tr.string(texts.EXPIRATION)} (mm/yy)`}
            automationId={testIds.Expiration}
          />
        }
        right={
          <TextInputField
            {...textContentPresets.cvv}
            formik={formik}
            fieldName="cvNumber"
            maxLength={4}
            label={tr.string(texts.CVV)}
            automationId={testIds.CVNumber}
          />
        }
      />
      <TextInputField
        {...textContentPresets.cardHolderName}
        formik={formik}
        fieldName="cardHolderName"
        label={tr.string(texts.NAME_ON_CARD)}
        automationId={testIds.CardHolderName}
      />
      {edition().showSecurelySaveCard && (
        <CheckboxField
          formik={formik}
          fieldName="saveCard"
          inline
          label={tr.string(texts.SECURELY_SAVE_CARD)}
          automationId={testIds.SaveCard}
        />
      )}
      {saveCard && hasSavedCards && (
        <CheckboxField
          formik={formik}
          fieldName="defaultPayment"
          inline
          label={tr.string(texts.MAKE_DEFAULT)}
          automationId={testIds.DefaultPayment}
        />
      )}
    </>
  );
}

/** The form for a new card. */
export function NewCCFormContainer({ page }: StepProps<'newCard'>) {
  const tr = useTr();
  const fields = useRef<FormFocus>(null);
  const { formik, billing } = useCardForm(page, () => fields.current?.first());
  const { checkout, goTo, refusal } = page;
  useEffect(() => {
    if (refusal) fields.current?.first();
  }, [refusal]);

  const error = (formik.status as ShownError | undefined) ?? (refusal ? { uiMessage: refusal } : undefined);
  return (
    <StepForm
      ref={fields}
      title={tr.string(texts.CREDIT_OR_DEBIT_CARD)}
      titleId={testIds.CreditOrDebitCard}
      backId={testIds.Minus}
      // While the card is being submitted, the shopper cannot go back, because that would not stop the request.
      onBack={() => !formik.isSubmitting && goTo({ step: 'overview' })}
      formik={formik}
      name="NewCCForm"
      button={tr.string(Common.CONTINUE)}
      automationId={testIds.Submit}
      otherwise={
        refusal && (
          <CTAButton
            preset={CTAButtonPreset.secondary}
            title={tr.string(texts.USE_ANOTHER_PAYMENT)}
            onDebouncedPress={() => goTo({ step: 'payment' })}
          />
        )
      }
    >
      <ErrorLabel error={error} />
      <CardFields formik={formik} hasSavedCards={checkout.savedCards.length > 0} />
      {billing.length > 0 && (
        <BillingAddress
          isInCardForm
          formik={formik}
          fields={billing}
          ids={billingIds}
          {...{ checkout, lineIds: addressLineTestIds }}
        />
      )}
    </StepForm>
  );
}

const styles = StyleSheet.create({ brand: { alignSelf: 'flex-end', paddingBottom: 6 } });
