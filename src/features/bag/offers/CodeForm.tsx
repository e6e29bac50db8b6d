import { type RefObject, useState } from 'react';
import { isCartContainsOnlyGiftCard } from '@/commerce/entries';
import { containPromoCode } from '@/commerce/vouchers';
import { isAnswerLost, type VellsException } from '@/core/errors';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { edition } from '@/env';
import { type Texts, trKeys, useTr } from '@/i18n';
import { textRules } from '@/platform/forms';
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
  /** Another change of the bag is still running. */
  isBusy: boolean;
  /** There are promotion cards above the form, so it has an arrow instead of a button. */
  hasCards?: boolean;
  /** Rejects with the reason if the shop refuses the code. */
  apply: (code: string) => Promise<unknown>;
};

const testIds = automation.id.Cart;
const { Bag: texts, Error: errors, Form } = trKeys;

/** The shop reported no error, but the bag does not contain the code. */
class NotApplicableError extends Error {}

/** Throws if the bag does not contain the code, whatever the shop has answered. */
export function requireAppliedCode(code: string, cart: Partial<Cart>) {
  if (!containPromoCode(code, cart)) throw new NotApplicableError();
  return cart;
}

/**
 * India's shop does not say why it refuses a code, so every error means "not applicable", except a lost answer: the
 * shopper can then try again.
 */
export const isNotApplicable = (error: unknown) =>
  error instanceof NotApplicableError || (edition().displayPromoUtilities && !isAnswerLost(error));

/** In Canada, the reason is a whole sentence. Elsewhere it begins with a blank and continues after the code. */
const joinCodeAndReason = (code: string, reason: string) => (reason.startsWith(' ') ? code + reason : reason);

/** The text for a refused code. With promotion cards, the text for "InvalidPromo" does not repeat the code. */
function getRefusalText(error: unknown, code: string, hasCards: boolean, tr: Texts): string {
  const { errorType, uiMessage } = error as Partial<VellsException>;
  if (isCartContainsOnlyGiftCard(getState().cart.data.entries))
    return tr.string(errors.PROMO_NOT_VALID_FOR_GIFT_CARD) + code;
  if (isNotApplicable(error)) return tr.string(errors.PROMO_NOT_APPLICABLE);
  if (errorType === 'InvalidPromoCode' || (errorType === 'InvalidPromo' && !hasCards))
    return joinCodeAndReason(code, tr.string(errors.INVALID_PROMO_CODE));
  return uiMessage || tr.string(errors.UNEXPECTED);
}

const createRules = (tr: Texts) =>
  defineSchema({
    voucherId: textRules()
      .trim()
      .label(tr.string(Form.PROMO_CODE))
      .required(tr.string(errors.ENTER_A_VALID_PROMO))
      .test('new', tr.string(errors.PROMO_ALREADY_APPLIED), (code) =>
        code === undefined ? true : !containPromoCode(code, getState().cart.data),
      ),
  });

/** The form for a promotion code. The text stays in the field until the shop has accepted the code. */
export function CodeForm({ parentRef, isBusy, hasCards = false, apply }: Props) {
  const tr = useTr();
  const isStillHere = useStillHere();
  const [refusal, setRefusal] = useState<{ code: string; text: string }>();
  const formik = useForm({
    initialValues: { voucherId: '' },
    validationSchema: () => createRules(tr),
    async onSubmit({ voucherId }) {
      const code = voucherId.trim();
      setRefusal(undefined);
      await apply(code).catch((error) => {
        const text = getRefusalText(error, code, hasCards, tr);
        // A shopper who has left the bag does not see the form and expects the discount, so a toast shows the text.
        if (isStillHere()) setRefusal({ code, text });
        else ToastNotification(text, 'negative');
      });
    },
  });
  /** The done key of the keyboard also works while the button is disabled, so `isBusy` is checked again. */
  const submit = () => (isBusy ? undefined : formik.submitForm());
  const button = { automationId: testIds.PromoCodeApplyButton, onDebouncedPress: submit };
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
            automationId={testIds.PromoCodeField}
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
        <Text role="alert" aria-live="polite" style={styles.refusal} testID={testIds.PromoCodeInputError}>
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
