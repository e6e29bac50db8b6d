import { useRef, useState } from 'react';
import { normaliseGCExtraInfoToFormValue } from '@/commerce/gifts';
import { ignore } from '@/core/ignore';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, getState, useAppDispatch } from '@/store';
import { Touchable } from '@/ui/controls';
import { PopupStep, showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { CheckoutStyles } from '@/ui/styles';
import { EGiftCardForm } from './EGiftCardForm';
import { type EGiftCardValues, toEGiftCardDetails } from './model/greeting';

const { Checkout, GIFT_CARD } = trKeys;

/** The step of the checkout where the shopper changes the message and the recipient of the e-gift card in the bag. */
export function DeliveryEGCsDetailsContainer({ onGoToOverview }: { onGoToOverview: () => void }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const scroller = useRef<ScrollViewInstance>(null);
  const isStillHere = useStillHere();
  const [initialValues] = useState(() => normaliseGCExtraInfoToFormValue(getState().cart.data.deliveryOrderGroups));

  function save(values: EGiftCardValues) {
    const { cart } = chainActionCreators();
    const entryNumber = getState().cart.data.entries?.[0]?.entryNumber ?? 0;
    const goOn = () => {
      cart.fetchCart(dispatch).catch(ignore);
      if (isStillHere()) onGoToOverview();
    };
    return cart
      .updateGCDetailsInCart(dispatch, { entries: [{ egiftCardExtraInfo: toEGiftCardDetails(values), entryNumber }] })
      .then(goOn, (error) => void showErrorPopup(error));
  }
  return (
    <PopupStep
      title={tr.string(Checkout.DELIVERY)}
      onBack={onGoToOverview}
      scroller={scroller}
      contentStyle={styles.content}
    >
      <EGiftCardForm
        initialValues={initialValues}
        parentRef={scroller}
        withSubmitButton
        ctaTitle={tr.string(GIFT_CARD.USE_DELIVERY_OPTION)}
        ctaOnDebouncedPress={save}
        childrenPosition="TOP"
      >
        <Text style={styles.intro}>{tr.string(GIFT_CARD.EGIFT_DELIVERY)}</Text>
      </EGiftCardForm>
    </PopupStep>
  );
}

type RowProps = { recipientEmail?: string; goToDeliveryEGC: () => void; disabled?: boolean };

/** The row of the checkout that opens the step for the e-gift card. */
export function DeliveryEGCOverviewContainer({ recipientEmail, goToDeliveryEGC, disabled }: RowProps) {
  const tr = useTr();
  return (
    <Touchable
      role="button"
      disabled={disabled}
      aria-disabled={disabled}
      style={disabled ? CheckoutStyles.sectionRowDisabled : CheckoutStyles.sectionRow}
      onPress={goToDeliveryEGC}
    >
      <Text style={CheckoutStyles.textPrimary}>{tr.string(Checkout.DELIVERY)}</Text>
      <View style={CheckoutStyles.sectionRight}>
        <View style={styles.recipient}>
          <Text style={CheckoutStyles.sectionRightText}>{tr.string(GIFT_CARD.SEND_TO)}</Text>
          <Text style={CheckoutStyles.sectionRightText}>{recipientEmail}</Text>
        </View>
        <SvgRes.Add aria-hidden />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  content: { padding: 24 },
  intro: { ...typography.meta, marginBottom: 12 },
  recipient: { flexShrink: 1, marginLeft: 16 },
});
