import type { ReactNode, RefObject } from 'react';
import { giftMessageMaxLength } from '@/commerce/giftCards';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { formatCharactersLeft } from '@/ui/charactersLeft';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { FormWrapper, initialValidation, TextInputField, textContentPresets, useForm } from '@/ui/forms';
import { type EGiftCardValues, emptyGreeting, greetingRules } from './model/greeting';

type Props = {
  initialValues?: Partial<EGiftCardValues>;
  withSubmitButton?: boolean;
  ctaTitle?: string;
  ctaDisabled?: boolean;
  ctaOnDebouncedPress?: (values: EGiftCardValues) => void | Promise<void>;
  /** Called if the form is valid but the parent has set `ctaDisabled`, because something else is missing. */
  ctaOnDebouncedPressWhenDisabled?: (values: EGiftCardValues) => void | Promise<void>;
  isLoading?: boolean;
  children?: ReactNode;
  childrenPosition?: 'TOP' | 'BOTTOM';
  /** The scroll view around the form, if there is one. */
  parentRef?: RefObject<ScrollViewInstance | null>;
};

const testIds = automation.id.EGiftCardScreen;
const { Checkout, GIFT_CARD, ProductDisplay } = trKeys;

/** The form for the sender, the recipient and the message of an e-gift card. */
export function EGiftCardForm({
  initialValues,
  withSubmitButton = false,
  ctaTitle,
  ctaDisabled = false,
  ctaOnDebouncedPress,
  ctaOnDebouncedPressWhenDisabled,
  isLoading = false,
  children,
  childrenPosition = 'BOTTOM',
  parentRef,
}: Props) {
  const tr = useTr();
  const config = { initialValues: { ...emptyGreeting, ...initialValues }, validationSchema: () => greetingRules(tr) };
  const formik = useForm<EGiftCardValues>({
    ...config,
    // Formik ends the submission by itself only if this returns a promise.
    onSubmit: async (values) => (ctaDisabled ? ctaOnDebouncedPressWhenDisabled : ctaOnDebouncedPress)?.(values),
  });
  const { values } = formik;
  const isValid = formik.dirty ? formik.isValid : initialValidation(config);
  return (
    <FormWrapper
      formik={formik}
      inputAccessoryViewID="GiftCardForm"
      parentRef={parentRef}
      contentContainerStyle={styles.form}
    >
      {childrenPosition === 'TOP' && children}
      <Text style={typography.info} testID={testIds.AllFieldsRequired}>
        {tr.string(GIFT_CARD.GIFT_CARD_REQUIRED_FIELD)}
      </Text>
      <TextInputField
        {...textContentPresets.firstName}
        // Prevents the phone from filling in the name of its owner instead of the recipient's name.
        autoComplete="off"
        formik={formik}
        fieldName="to"
        label={tr.string(GIFT_CARD.GIFT_CARD_REQUIRED_TO)}
        automationId={testIds.To}
      />
      <TextInputField
        {...textContentPresets.firstName}
        formik={formik}
        fieldName="from"
        label={tr.string(GIFT_CARD.GIFT_CARD_REQUIRED_FROM)}
        automationId={testIds.From}
      />
      <TextInputField
        formik={formik}
        fieldName="giftMessage"
        label={tr.string(Checkout.GIFT_MESSAGE)}
        hasMultipleLines
        numberOfLines={5}
        maxLength={giftMessageMaxLength}
        instruction={formatCharactersLeft(tr, values.giftMessage, giftMessageMaxLength)}
        automationId={testIds.GiftMessage}
      />
      <TextInputField
        {...textContentPresets.email}
        autoComplete="off"
        formik={formik}
        fieldName="recipientEmail"
        label={tr.string(GIFT_CARD.GIFT_CARD_REQUIRED_RECIPIENT_EMAIL)}
        automationId={testIds.Email}
      />
      <TextInputField
        {...textContentPresets.email}
        autoComplete="off"
        formik={formik}
        fieldName="recipientEmailConfirm"
        label={tr.string(GIFT_CARD.GIFT_CARD_REQUIRED_CONFIRM_RECIPIENT_EMAIL)}
        automationId={testIds.ConfirmEmail}
      />
      {childrenPosition === 'BOTTOM' && children}
      {withSubmitButton && (
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={ctaTitle ?? tr.string(ProductDisplay.BUY_NOW)}
          automationId={testIds.BuyNowBtn}
          disabled={ctaDisabled || !isValid}
          loading={isLoading || formik.isSubmitting}
          onDebouncedPress={formik.submitForm}
          onDebouncedPressWhenDisabled={formik.submitForm}
        />
      )}
    </FormWrapper>
  );
}

const styles = StyleSheet.create({ form: { marginHorizontal: 0, gap: 4, paddingBottom: 32 } });
