import type { ReactNode } from 'react';
import { typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { type FormHandle, stateOf, TextInputField, textContentPresets } from '@/ui/forms';

const { Error: errors, GIFT_CARD } = trKeys;

type FieldIds = { field: string; hint: string };

type Props = {
  formik: FormHandle & { submitForm: () => unknown };
  ids: { number: FieldIds; pin: FieldIds };
  onFocus?: () => void;
  /** Beside the PIN. */
  children?: ReactNode;
};

/** Number and PIN of a gift card. As long as nothing is typed, each says what it expects. */
export function CardFields({ formik, ids, onFocus, children }: Props) {
  const tr = useTr();
  const draw = (fieldName: string, label: TextKey, hint: TextKey, { field, hint: hintId }: FieldIds) => {
    const { value, error } = stateOf(formik, fieldName);
    return (
      <View style={styles.field}>
        <TextInputField
          {...textContentPresets.cardNumber}
          // The phone would fill in the number of a credit card, in both.
          autoComplete="off"
          formik={formik}
          fieldName={fieldName}
          label={tr.string(label)}
          // A letter brings the card in groups of digits, and a copy of it often has a blank at its end.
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
