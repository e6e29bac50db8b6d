import { type RefObject, useState } from 'react';
import { getShopperMessage, isAnswerLost } from '@/core/errors';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { FormWrapper, useForm } from '@/ui/forms';
import { trackGiftCardCheckBalance } from '../analytics';
import { emptyGiftCard, giftCardRules } from '../model/giftCardRules';
import { GiftCardFields } from './GiftCardFields';

const testIds = automation.id.GiftCardsAccountScreen;
const { GIFT_CARD } = trKeys;

const fieldTestIds = {
  number: { field: testIds.GiftCardNumber, hint: testIds.GiftCardNumberValid },
  pin: { field: testIds.GiftCardPin, hint: testIds.GiftCardPinValid },
};

/** Shows the balance of a gift card. The PIN must be typed again for each request. */
export function CheckBalance({ parentRef }: { parentRef: RefObject<ScrollViewInstance | null> }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [result, setResult] = useState<{ number: string; balance?: number; failure?: string }>();
  const formik = useForm({
    initialValues: emptyGiftCard,
    validationSchema: () => giftCardRules(tr),
    async onSubmit({ giftCardNumber: number, giftCardPin }, form) {
      trackGiftCardCheckBalance();
      setResult(undefined);
      const check = chainActionCreators().giftCard.checkGiftCardBalance(dispatch, {
        giftCardNumber: number,
        pin: giftCardPin,
      });
      const answer = await check.then(
        ({ giftCardBalance: balance = 0 }) => ({ balance }),
        // A lost answer does not mean that the card is invalid.
        (error: unknown) => ({
          failure: isAnswerLost(error) ? getShopperMessage(error) : tr.string(GIFT_CARD.CHECK_BALANCE_ERROR),
        }),
      );
      await form.setFieldTouched('giftCardPin', false, false);
      await form.setFieldValue('giftCardPin', '');
      setResult({ number, ...answer });
    },
  });
  // The balance belongs to one card number, so it disappears as soon as the shopper changes the number.
  const balance = result?.number === formik.values.giftCardNumber ? result.balance : undefined;
  return (
    <View style={styles.section}>
      <Text role="heading" aria-level={2} style={typography.header3} testID={testIds.CheckGiftCardsBlance}>
        {tr.string(GIFT_CARD.CHECK_BALANCE_TITLE)}
      </Text>
      {Boolean(result?.failure) && (
        <Text role="alert" aria-live="polite" style={styles.failure} testID={testIds.CheckGiftCardsBlanceError}>
          {result?.failure}
        </Text>
      )}
      <FormWrapper
        formik={formik}
        inputAccessoryViewID="GiftCard"
        parentRef={parentRef}
        contentContainerStyle={styles.form}
      >
        <GiftCardFields formik={formik} ids={fieldTestIds} />
        {balance !== undefined && (
          <Text role="status" aria-live="polite" style={styles.balance} testID={testIds.AccountBlance}>
            {tr.string(GIFT_CARD.CHECK_BALANCE_VALUE, { balance: tr.decimal(balance, 2) })}
          </Text>
        )}
      </FormWrapper>
      <CTAButton
        preset={formik.isValid ? CTAButtonPreset.primary : CTAButtonPreset.secondary}
        title={tr.string(GIFT_CARD.CHECK_BALANCE_CTA)}
        automationId={testIds.CheckBlanceBtn}
        loading={formik.isSubmitting}
        onDebouncedPress={formik.submitForm}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 16 },
  form: { marginHorizontal: 0 },
  failure: { ...typography.meta, color: palette.darkRed, backgroundColor: palette.backgroundRed, padding: 12 },
  balance: { ...typography.metaBold, color: palette.darkGreen, paddingVertical: 8 },
});
