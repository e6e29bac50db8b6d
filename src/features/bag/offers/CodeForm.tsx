import { type RefObject, useState } from 'react';
import { isCartContainsOnlyGiftCard } from '@/commerce/entries';
import { containPromoCode } from '@/commerce/vouchers';
import { isAnswerLost, type VellsException } from '@/core/errors';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { edition } from '@/env';
import { type Texts, trKeys, useTr } from '@/i18n';
import { text } from '@/platform/forms';
import { type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import type { Cart } from '@/records/cart';
import { getState } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Icon } from '@/ui/controls';
import { defineSchema, FormWrapper, TextInputField, useForm } from '@/ui/forms';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';

type Props = {
  parentRef: RefObject<ScrollViewInstance | null>;
  /** Another change is under way. */
  isBusy: boolean;
  /** Beside promotion cards, with an arrow in place of the button. */
  hasCards?: boolean;
  /** Fails with the reason. */
  apply: (code: string) => Promise<unknown>;
};

const ids = automation.id.Cart;
const { Bag: texts, Error: errors, Form } = trKeys;

/** The shop took the code without a word, but it changes nothing. */
class NotApplicable extends Error {}

/** Fails when the bag does not hold the code afterwards, whatever the shop has answered. */
export function requireApplied(code: string, cart: Partial<Cart>) {
  if (!containPromoCode(code, cart)) throw new NotApplicable();
  return cart;
}

/** India's shop gives no reasons. But whose connection has failed was not refused, and may try again. */
export const isNotApplicable = (error: unknown) =>
  error instanceof NotApplicable || (edition().displayPromoUtilities && !isAnswerLost(error));

/** Why the shop refuses a code. Beside promotion cards, the Americas' text does not repeat the code. */
function refusalText(error: unknown, code: string, hasCards: boolean, tr: Texts): string {
  const { errorType, uiMessage } = error as Partial<VellsException>;
  if (isCartContainsOnlyGiftCard(getState().cart.data.entries))
    return tr.string(errors.PROMO_NOT_VALID_FOR_GIFT_CARD) + code;
  if (isNotApplicable(error)) return tr.string(errors.PROMO_NOT_APPLICABLE);
  if (errorType === 'InvalidPromoCode' || (errorType === 'InvalidPromo' && !hasCards))
    return code + tr.string(errors.INVALID_PROMO_CODE);
  return uiMessage || tr.string(errors.UNEXPECTED);
}

const rulesOf = (tr: Texts) =>
  defineSchema({
    voucherId: text()
      .trim()
      .label(tr.string(Form.PROMO_CODE))
      .required(tr.string(errors.ENTER_A_VALID_PROMO))
      .test('new', tr.string(errors.PROMO_ALREADY_APPLIED), (code) =>
        code === undefined ? true : !containPromoCode(code, getState().cart.data),
      ),
  });

/** One code at a time. What was typed stays until the shop has taken it. */
export function CodeForm({ parentRef, isBusy, hasCards = false, apply }: Props) {
  const tr = useTr();
  const isStillHere = useStillHere();
  const [refusal, setRefusal] = useState<{ code: string; text: string }>();
  const formik = useForm({
    validateOnChange: false,
    initialValues: { voucherId: '' },
    validationSchema: () => rulesOf(tr),
    async onSubmit({ voucherId }) {
      const code = voucherId.trim();
      setRefusal(undefined);
      await apply(code).catch((error) => {
        const text = refusalText(error, code, hasCards, tr);
        // Whoever has left the bag counts on it.
        if (isStillHere()) setRefusal({ code, text });
        else ToastNotification(text, 'negative');
      });
    },
  });
  /** The keyboard's own key knows nothing of the button. */
  const submit = () => (isBusy ? undefined : formik.submitForm());
  const button = { automationId: ids.PromoCodeApplyButton, onDebouncedPress: submit };
  const isWaiting = isBusy || formik.isSubmitting;
  return (
    <FormWrapper
      formik={formik}
      inputAccessoryViewID="PromoCode"
      parentRef={parentRef}
      contentContainerStyle={styles.form}
    >
      <View style={styles.line}>
        <View style={styles.field}>
          <TextInputField
            formik={formik}
            fieldName="voucherId"
            label={tr.string(texts.ENTER_PROMO_CODE)}
            editable={!formik.isSubmitting}
            autoCapitalize="characters"
            autoCorrect={false}
            returnKeyType="done"
            automationId={ids.PromoCodeField}
            onSubmitEditing={submit}
          />
        </View>
        {hasCards ? (
          <Icon
            {...button}
            SvgIcon={SvgRes.SubmitArrow}
            accessibilityLabel={tr.string(trKeys.ImageAltText.APPLY_PROMO)}
            disabled={isWaiting}
          />
        ) : (
          <CTAButton
            {...button}
            preset={CTAButtonPreset.secondary}
            title={tr.string(texts.APPLY_PROMO_CODE)}
            loading={isWaiting}
            style={styles.button}
          />
        )}
      </View>
      {refusal && refusal.code === formik.values.voucherId.trim() && (
        <Text role="alert" aria-live="polite" style={styles.refusal} testID={ids.PromoCodeInputError}>
          {refusal.text}
        </Text>
      )}
    </FormWrapper>
  );
}

const styles = StyleSheet.create({
  form: { marginHorizontal: 0, paddingTop: 8 },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: 16 },
  field: { flex: 1 },
  button: { minWidth: 96, paddingHorizontal: 16 },
  refusal: { ...typography.meta, color: palette.red },
});
