import type { RefObject } from 'react';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { textRules } from '@/platform/forms';
import { type ScrollViewInstance, StyleSheet, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { formatCharactersLeft } from '@/ui/charactersLeft';
import { CheckboxPreset, CTAButton, CTAButtonPreset } from '@/ui/controls';
import { CheckboxField, defineSchema, FormWrapper, TextInputField, useForm } from '@/ui/forms';

const testIds = automation.id.OrderCancel;
const { Order } = trKeys;

/**
 * Sorted as on the screen. The back end expects the English texts in `value`. Some values of `name` are misspelt, but
 * established, so don't correct them.
 */
const reasons = [
  {
    name: 'accidentalPurchase',
    label: Order.ACCIDENTAL_PURCHASE,
    id: testIds.AccidentalPurchase,
    value: 'Accidental Purchase',
  },
  { name: 'forgotPromoCode', label: Order.FORGOT_PROMO_CODE, id: testIds.ForgotPromoCode, value: 'Forgot Promo Code' },
  { name: 'chanagedMyMind', label: Order.CHANGED_MY_MIND, id: testIds.ChangedMyMind, value: 'Changed My Mind' },
  {
    name: 'needToAddRemoveItems',
    label: Order.NEED_TO_ADD_REMOVE_ITEMS,
    id: testIds.NeedToAddRemoveItems,
    value: 'Need to Add/Remove Items',
  },
  { name: 'othereReason', label: Order.OTHER_REASON, id: testIds.OtherReason, value: 'Other Reason' },
] as const;

type ReasonName = (typeof reasons)[number]['name'];

const createReasonValues = (selectedName: ReasonName) =>
  Object.fromEntries(reasons.map(({ name }) => [name, name === selectedName])) as Record<ReasonName, boolean>;

const messageLimit = 20;

type Props = {
  onContinue: (reason: string, otherText: string) => void;
  onCancel: () => void;
  scrollViewRef: RefObject<ScrollViewInstance | null>;
};

export function OrderCancelForm({ onContinue, onCancel, scrollViewRef }: Props) {
  const tr = useTr();
  const formik = useForm({
    initialValues: { ...createReasonValues('accidentalPurchase'), cancelMessage: '' },
    validationSchema: () => defineSchema({ cancelMessage: textRules().label(tr.string(trKeys.Checkout.GIFT_MESSAGE)) }),
    onSubmit: ({ cancelMessage, ...reasonValues }) => {
      const reason = reasons.find(({ name }) => reasonValues[name]) ?? reasons[0];
      onContinue(reason.value, cancelMessage);
    },
  });
  const { values } = formik;
  return (
    <FormWrapper
      formik={formik}
      inputAccessoryViewID="OrderCancelForm"
      parentRef={scrollViewRef}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.content}
    >
      {reasons.map(({ name, label, id }) => (
        <CheckboxField
          key={name}
          formik={formik}
          fieldName={name}
          label={tr.string(label)}
          inline
          automationId={id}
          chekboxLayoutPreset={CheckboxPreset.circle}
          errorAnimation
          updateOnOtherFieldsChange
          onDebouncedSelect={() => formik.setValues({ ...values, ...createReasonValues(name) })}
        />
      ))}
      {values.othereReason ? (
        <TextInputField
          formik={formik}
          fieldName="cancelMessage"
          label={`${tr.string(Order.DESCRIBE_YOUR_REASON)} ${tr.string(trKeys.Form.OPTIONAL)}`}
          automationId={testIds.OrderCancelMessage}
          hasMultipleLines
          isBoxed
          maxLength={messageLimit}
          instruction={formatCharactersLeft(tr, values.cancelMessage, messageLimit)}
        />
      ) : (
        <View style={styles.gap} />
      )}
      <View style={styles.buttons}>
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(trKeys.Common.CONTINUE).toUpperCase()}
          automationId={testIds.ContinueButton}
          onDebouncedPress={() => formik.submitForm()}
        />
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(trKeys.Common.CLOSE).toUpperCase()}
          automationId={testIds.CloseButton}
          onDebouncedPress={onCancel}
        />
      </View>
    </FormWrapper>
  );
}

const styles = StyleSheet.create({
  // The popup already has margins, so the form needs none.
  content: { marginHorizontal: 0, flexGrow: 1, backgroundColor: palette.white },
  gap: { height: 12 },
  buttons: { gap: 16, marginTop: 12 },
});
