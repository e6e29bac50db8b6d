import { useEffect, useEffectEvent, useRef } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { palette, typography } from '@/design/theme';
import { GiftCardContainer } from '@/features/gift-cards';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, ErrorLabel } from '@/ui/controls';
import type { FormHandle } from '@/ui/forms';
import { PopupStep, showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { CheckoutStyles } from '@/ui/styles';
import { ToastNotification } from '@/ui/toast';
import { checkoutEdition } from '../editions';
import type { StepProps } from '../page/types';
import { BillingForm, type BillingFormHandle } from './billing/BillingForm';
import { PaymentLine } from './PaymentLine';
import { getPaymentHandler } from './types';
import { usePaymentChoice } from './usePaymentChoice';

const { Checkout: texts, GIFT_CARD } = trKeys;
const testIds = automation.id.PaymentDetails;

type GiftCardForm = FormHandle & { isValid: boolean };

/** The shopper has entered a gift card number and PIN, but has not submitted them. */
const hasUnsubmittedGiftCard = ({ isValid, isSubmitting, submitCount, values }: GiftCardForm) =>
  isValid && !isSubmitting && submitCount === 0 && Object.values(values).some(Boolean);

/** The amount that remains after a gift card. */
function Remaining({ amount }: { amount: number }) {
  const tr = useTr();
  return (
    <Text style={styles.remaining} testID={testIds.RemainingBlanceAfterGiftCard}>
      {tr.string(GIFT_CARD.REMAINING_AMOUNT)}
      <Text style={typography.metaBold}>
        {tr.string(GIFT_CARD.CHECKOUT_REMAINING_BALANCE, { price: tr.decimal(amount, 2) })}
      </Text>
    </Text>
  );
}

/** The step where the shopper chooses a payment method. */
export function PaymentDetailsContainer({ page }: StepProps<'payment'>) {
  const tr = useTr();
  const scroller = useRef<ScrollViewInstance>(null);
  const giftCard = useRef<GiftCardForm>(undefined);
  const warnedValues = useRef<object>(undefined);
  // Only true until the first list of payment methods has arrived. During later updates, the shopper can choose from
  // the old list, because the shop rejects payment methods that no longer exist.
  const isFetching = useAppSelector(
    ({ paymentInfos }) => paymentInfos.hasPendingRequest && !paymentInfos.data.payments,
  );
  const { checkout, goTo, tools } = page;
  const choice = usePaymentChoice(page);
  const {
    lines,
    selectedLine,
    choose,
    goOn: continueWith,
    selectGiftCard,
    changeGiftCard,
    isPreparing,
    message,
  } = choice;
  const { payments, paymentTexts } = checkoutEdition();
  const { billing, Notes, refresh, takesGiftCards } = payments;
  const needsBilling = selectedLine && getPaymentHandler(payments, selectedLine.mode).needsBilling;
  const billingForm = useRef<BillingFormHandle>(null);
  const isBusy = isFetching || page.isBusy;
  const remainingAmount = checkout.cart.totalPriceWithTaxMinusGiftCard?.value;
  const isPaid = remainingAmount === 0;

  const isStillHere = useStillHere();
  // Shows no error if the shopper has left the step. The error would interrupt the input of a card, or look like an
  // error of the order.
  const refreshPaymentMethods = useEffectEvent(() =>
    refresh(tools.dispatch).catch((error: unknown) => isStillHere() && showErrorPopup(error)),
  );
  useEffect(() => void refreshPaymentMethods(), []);

  async function goOn() {
    const form = giftCard.current;
    if (form && hasUnsubmittedGiftCard(form) && warnedValues.current !== form.values) {
      // Warns only once. A shopper who continues anyway wants to use another payment method.
      warnedValues.current = form.values;
      ToastNotification(tr.string(GIFT_CARD.GIFT_CARD_ALTERNATIVE_PAYMENT_TOAST), 'negative');
    } else if (isPaid) selectGiftCard();
    else if (selectedLine && (!billingForm.current || (await billingForm.current.confirm())))
      await continueWith(selectedLine);
  }

  return (
    <PopupStep
      title={tr.string(paymentTexts?.title ?? texts.PAYMENT)}
      titleId={testIds.PaymentOptions}
      backId={testIds.Minus}
      onBack={() => goTo({ step: 'overview' })}
      scroller={scroller}
      contentStyle={styles.content}
      footer={
        <View style={styles.footer}>
          {message && <ErrorLabel error={{ uiMessage: message }} />}
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(paymentTexts?.button ?? texts.USE_THIS_PAYMENT_OPTION)}
            automationId={testIds.UsePaymentOptionButton}
            disabled={!isPaid && !selectedLine}
            loading={isBusy || isPreparing}
            onDebouncedPress={goOn}
          />
        </View>
      }
    >
      {takesGiftCards?.(checkout) && (
        <GiftCardContainer
          giftCardApplied={() => changeGiftCard(true)}
          giftCardRemoved={() => changeGiftCard(false)}
          setFormikRef={(form) => {
            giftCard.current = form;
            if (form.isSubmitting) choice.checkGiftCard();
          }}
          scrollViewRef={scroller}
        />
      )}
      {remainingAmount !== undefined && <Remaining amount={remainingAmount} />}
      {isFetching && !isPaid && <ActivityIndicator color={palette.activityIndicatorGrey} style={styles.wait} />}
      {!isFetching && !isPaid && (
        <View testID={testIds.PaymentOptionGroup}>
          {paymentTexts && lines[0]?.line.isDefault && (
            <Text role="heading" style={CheckoutStyles.textPrimary} testID={testIds.DefaultPaymentText}>
              {tr.string(paymentTexts.defaults)}
            </Text>
          )}
          {lines.map(({ line, key, isChosen }) => (
            <PaymentLine
              key={key}
              {...{ line, checkout, isChosen }}
              // More taps on Afterpay would load its page again each time. The other payment methods stay enabled.
              isBusy={isBusy || (isPreparing && isChosen && line.mode === PaymentMode.afterPay)}
              onChoose={() => choose(line)}
            />
          ))}
        </View>
      )}
      {needsBilling && billing && !isPaid && <BillingForm ref={billingForm} {...{ page, billing, scroller }} />}
      {Notes && <Notes checkout={checkout} mode={selectedLine?.mode} />}
    </PopupStep>
  );
}

const styles = StyleSheet.create({
  content: { ...CheckoutStyles.content, paddingVertical: 8 },
  footer: { paddingHorizontal: 24, paddingVertical: 16 },
  remaining: { ...typography.meta, paddingVertical: 12 },
  wait: { marginVertical: 32 },
});
