import type { ReactNode } from 'react';
import { typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { type FormHandle, getFieldState, TextInputField, textContentPresets } from '@/ui/forms';

const { Error: errors, GIFT_CARD } = trKeys;

type FieldTestIds = { field: string; hint: string };

type Props = {
  formik: FormHandle & { submitForm: () => unknown };
  ids: { number: FieldTestIds; pin: FieldTestIds };
  onFocus?: () => void;
  /** Shown beside the PIN. */
  children?: ReactNode;
};

/** The number and the PIN of a gift card. An empty field shows a hint. */
export function GiftCardFields({ formik, ids, onFocus, children }: Props) {
  const tr = useTr();
  const draw = (fieldName: string, label: TextKey, hint: TextKey, { field, hint: hintId }: FieldTestIds) => {
    const { value, error } = getFieldState(formik, fieldName);
    return (
      <View style={styles.field}>
        <TextInputField
          {...textContentPresets.cardNumber}
          // Prevents the phone from filling in the number of a credit card in both fields.
          autoComplete="off"
          formik={formik}
          fieldName={fieldName}
          label={tr.string(label)}
          // The number is printed in groups of digits, and copied text often ends with a space. So spaces and hyphens
          // are removed.
          updateValue={(text) => text.replace(/[\s-]/g, '')}
          editable={!formik.isSubmitting}
          automationId={field}
          onFocus={onFocus}
          {...(fieldName === 'giftCardPin' && { onSubmitEditing: formik.submitForm })}
        />
        {value === '' && error === undefined && (
          <Text style={styles.hint} testID={hintId}>
            {tr.string(hint)}
          </Text>
        )}
      </View>
    );
  };
  return (
    <>
      <View style={styles.row}>
        {draw('giftCardNumber', GIFT_CARD.GIFT_CARD_NUMBER, errors.ENTER_VALID_GIFT_CARD_NUMBER, ids.number)}
      </View>
      <View style={styles.row}>
        {draw('giftCardPin', GIFT_CARD.GIFT_CARD_PIN, errors.ENTER_VALID_GIFT_CARD_PIN, ids.pin)}
        {children}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1 },
  hint: typography.info,
});
