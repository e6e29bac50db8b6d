import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import type { GiftCardPayment } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Icon, Ruler, Touchable } from '@/ui/controls';
import { type FormHandle, FormWrapper, useForm } from '@/ui/forms';
import { trackGiftCardExpand } from './analytics';
import { emptyGiftCard, type GiftCardValues, giftCardRules } from './model/giftCardRules';
import { GiftCardFields } from './parts/GiftCardFields';
import { useAppliedCard } from './useAppliedCard';

type Props = {
  giftCardApplied: () => void;
  giftCardRemoved: () => void;
  /** Gives the form to the payment step, which warns the shopper about a number that was typed but not applied. */
  setFormikRef: (form: FormHandle & { isValid: boolean }) => void;
  /** The scroll view of the payment step. */
  scrollViewRef: RefObject<ScrollViewInstance | null>;
};

const testIds = automation.id.PaymentDetails;
const { GIFT_CARD, ImageAltText } = trKeys;
/** Lets the shopper enter a gift card that pays for the bag, or for a part of it. */
export function GiftCardContainer({ giftCardApplied, giftCardRemoved, ...form }: Props) {
  const tr = useTr();
  const { card, refusal, apply, remove } = useAppliedCard({ giftCardApplied, giftCardRemoved });
  const [isOpen, setIsOpen] = useState(card !== undefined);

  function open() {
    setIsOpen(true);
    trackGiftCardExpand();
  }

  return (
    <View>
      <View style={styles.header}>
        <Text role="heading" style={typography.metaBold} testID={testIds.GiftCardLabel}>
          {tr.string(card ? GIFT_CARD.GIFT_CARD_APPLIED : GIFT_CARD.HAVE_A_GIFT_CARD)}
        </Text>
        {!card && !isOpen && (
          <Touchable role="button" style={styles.open} testID={testIds.AddGiftCard} onPress={open}>
            <Text style={typography.meta}>{tr.string(GIFT_CARD.ADD_GIFT_CARD)}</Text>
            <SvgRes.Add aria-hidden />
          </Touchable>
        )}
      </View>
      {Boolean(refusal) && (
        <Text role="alert" aria-live="polite" style={styles.refusal} testID={testIds.GiftCardError}>
          {refusal}
        </Text>
      )}
      {card && <AppliedCard card={card} onRemove={remove} />}
      {!card && isOpen && <CardForm {...form} apply={apply} />}
      <Ruler />
    </View>
  );
}

function AppliedCard({ card, onRemove }: { card: GiftCardPayment; onRemove: () => unknown }) {
  const tr = useTr();
  const isBusy = useAppSelector(({ cart }) => cart.hasPendingRequest);
  const { appliedAmount, number = '' } = card;
  return (
    <View style={styles.applied}>
      <View style={styles.appliedTexts}>
        <Text style={styles.appliedText} testID={testIds.GiftCardNumber}>
          {tr.string(GIFT_CARD.APPLIED_GIFT_CARD_NUMBER, { giftCardNumber: number.slice(-4) })}
        </Text>
        {appliedAmount && (
          <Text style={styles.appliedText} testID={testIds.GiftCardPrice}>
            {tr.string(GIFT_CARD.GIFT_CARD_PRICE, { price: tr.decimal(appliedAmount.value, 2) })}
          </Text>
        )}
      </View>
      <Icon
        SvgIcon={SvgRes.CloseSmallDark}
        accessibilityLabel={tr.string(ImageAltText.REMOVE_GIFT_CARD)}
        automationId={testIds.RemoveGiftCard}
        disabled={isBusy}
        onDebouncedPress={onRemove}
      />
    </View>
  );
}

type FormProps = Pick<Props, 'setFormikRef' | 'scrollViewRef'> & { apply: (card: GiftCardValues) => Promise<unknown> };

const fieldTestIds = {
  number: { field: testIds.GiftCardNumberInput, hint: testIds.GiftCardNumberError },
  pin: { field: testIds.GiftCardPinInput, hint: testIds.GiftCardPinError },
};

function CardForm({ setFormikRef, scrollViewRef, apply }: FormProps) {
  const tr = useTr();
  const formik = useForm({ initialValues: emptyGiftCard, validationSchema: () => giftCardRules(tr), onSubmit: apply });
  const { isSubmitting, submitCount } = formik;
  // An empty form has no errors. It is still not valid here, because there is no card to apply.
  const isValid = formik.dirty && formik.isValid;
  const report = useEffectEvent(() => setFormikRef({ ...formik, isValid }));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the payment step reads only these values
  useEffect(() => report(), [isValid, isSubmitting, submitCount]);
  return (
    <FormWrapper
      formik={formik}
      inputAccessoryViewID="GiftCard"
      parentRef={scrollViewRef}
      contentContainerStyle={styles.form}
    >
      <GiftCardFields formik={formik} ids={fieldTestIds}>
        {formik.isValid && (
          <Icon
            SvgIcon={SvgRes.SubmitArrow}
            accessibilityLabel={tr.string(GIFT_CARD.ADD_GIFT_CARD)}
            automationId={testIds.ArrowButton}
            disabled={isSubmitting}
            onDebouncedPress={formik.submitForm}
          />
        )}
      </GiftCardFields>
    </FormWrapper>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 16, minHeight: 56 },
  open: { flexDirection: 'row', alignItems: 'center', minHeight: 44, marginLeft: 'auto', marginRight: -12 },
  refusal: {
    ...typography.meta,
    color: palette.darkRed,
    backgroundColor: palette.backgroundRed,
    padding: 12,
    marginBottom: 12,
  },
  form: { marginHorizontal: 0, paddingBottom: 12 },
  applied: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    minWidth: 230,
    minHeight: 54,
    marginBottom: 16,
    paddingLeft: 16,
    borderWidth: 1,
    borderColor: palette.blue,
  },
  appliedTexts: { flexGrow: 1, flexShrink: 1, paddingVertical: 8 },
  appliedText: { ...typography.meta, color: palette.blue },
});
