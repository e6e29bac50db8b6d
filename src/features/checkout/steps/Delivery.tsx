import { useEffect, useEffectEvent, useState } from 'react';
import { findTimeRemainingMessage } from '@/commerce/deliveryDates';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { isFreeForMembers } from '@/features/bag';
import { type Texts, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { DeliveryMode } from '@/records/cart';
import { chainActionCreators, getState } from '@/store';
import { trackCheckoutDeliveryStep, trackCheckoutDeliveryStepCompleted } from '@/store/checkoutEvents';
import { automation, format } from '@/ui/automation';
import { Checkbox, CheckboxPreset, CTAButton, CTAButtonPreset, TextWithVellsUnderline } from '@/ui/controls';
import { PopupStep, showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { CheckoutStyles } from '@/ui/styles';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { formatDeliveryEstimate, formatDeliveryPrice, getSelectedDeliveryMode } from '../model/deliveryTexts';
import type { RowProps, StepProps } from '../page/types';
import { SectionRow } from './SectionRow';

const testIds = automation.id.DeliveryDetails;
const texts = trKeys.Checkout;

/** What a delivery mode costs, and when the order arrives. */
function getModeDetails(tr: Texts, mode: DeliveryMode, checkout: Checkout) {
  const { delivery } = checkoutEdition();
  const { defaultCutoffDeliveryTime, eddCutoffTimeEnabled, placeBeforeMessage = '' } = mode;
  const timeLeft =
    !delivery.hasPreOrBackOrders?.(checkout) &&
    findTimeRemainingMessage(tr, placeBeforeMessage, eddCutoffTimeEnabled, defaultCutoffDeliveryTime);
  const price = isFreeForMembers(mode, checkout)
    ? tr.string(texts.FREE_FOR_GOLD_LOOP_MEMBERS)
    : formatDeliveryPrice(tr, mode);
  return [price, formatDeliveryEstimate(tr, delivery, mode, checkout), timeLeft].flatMap((line) => line || []);
}

const DeliveryModeLabel = ({ name, terms }: { name?: string; terms: readonly string[] }) => (
  <View>
    <Text style={CheckoutStyles.textPrimary}>{name?.toUpperCase()}</Text>
    {terms.map((line) => (
      <Text key={line} style={CheckoutStyles.textSecondary}>
        {line}
      </Text>
    ))}
  </View>
);

/** The step where the shopper chooses a delivery mode. */
export function DeliveryDetailsContainer({ page }: StepProps<'delivery'>) {
  const tr = useTr();
  const { checkout, goTo, saveDeliveryMode } = page;
  const { delivery } = checkoutEdition();
  const current = getSelectedDeliveryMode(checkout);
  const [chosenMode, setChosenMode] = useState<DeliveryMode>();
  const selectedMode = chosenMode ?? (delivery.isValid(current, checkout) ? current : undefined);
  const [isWaiting, setIsWaiting] = useState(false);
  const back = () => goTo({ step: 'overview' });

  const trackStep = useEffectEvent(() =>
    trackCheckoutDeliveryStep(checkout.cart, checkout.cart.deliveryMode?.name ?? ''),
  );
  useEffect(() => trackStep(), []);
  const isStillHere = useStillHere();
  // The delivery modes may not have been read after the address was saved.
  const readMissingModes = useEffectEvent(async () => {
    if (checkout.deliveryModes.length > 0) return;
    const { setDeliveryModes } = chainActionCreators().cart;
    // This also selects a delivery mode. Until then, the button waits, or the shopper's choice could be replaced.
    setIsWaiting(true);
    await setDeliveryModes(page.tools.dispatch).catch((error: unknown) => isStillHere() && showErrorPopup(error));
    setIsWaiting(false);
  });
  useEffect(() => void readMissingModes(), []);

  function finishStep() {
    const { data } = getState().cart;
    trackCheckoutDeliveryStepCompleted(data, data.deliveryMode?.name ?? '');
    back();
  }
  async function save() {
    if (!selectedMode) return;
    if (selectedMode.code === checkout.cart.deliveryMode?.code) return finishStep();
    setIsWaiting(true);
    await saveDeliveryMode(selectedMode).then(finishStep, showErrorPopup);
    setIsWaiting(false);
  }

  return (
    <PopupStep
      title={tr.string(texts.DELIVERY)}
      onBack={back}
      contentStyle={styles.modes}
      footer={
        <View style={CheckoutStyles.cTAContainer}>
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(delivery.buttonText)}
            automationId={testIds.DeliveryOptionsContinueButton}
            disabled={!selectedMode}
            loading={isWaiting || page.isBusy}
            onDebouncedPress={save}
          />
        </View>
      }
    >
      {checkout.deliveryModes
        .filter((mode) => delivery.isValid(mode, checkout))
        .map((mode, index) => {
          const terms = getModeDetails(tr, mode, checkout);
          const isSelected = mode.code === selectedMode?.code;
          return (
            <Checkbox
              key={mode.code}
              preset={CheckboxPreset.circle}
              isSelected={isSelected}
              // Screen readers read this instead of the label.
              accessibilityLabel={[mode.name, ...terms].filter(Boolean).join(', ')}
              automationId={format(
                isSelected ? testIds.DeliveryOptionCheckbox_Selected : testIds.DeliveryOptionCheckbox,
                { index },
              )}
              label={<DeliveryModeLabel name={mode.name} terms={terms} />}
              onDebouncedSelect={() => setChosenMode(mode)}
            />
          );
        })}
      {delivery.hasPreOrBackOrders?.(checkout) && (
        <Text style={styles.note}>{tr.string(texts.PRE_ORDER_BACK_ORDER_CART)}</Text>
      )}
      {delivery.hasMoreInfo && (
        <TextWithVellsUnderline
          label={tr.string(texts.MORE_INFO)}
          style={styles.more}
          onDebouncedPress={() => navShowModal({ name: 'DeliveryMoreInfoScreen' }).catch(ignore)}
        />
      )}
    </PopupStep>
  );
}

/** The row of the overview that opens the delivery step. */
export function DeliveryOverviewContainer({ page: { checkout, goTo }, disabled }: RowProps) {
  const tr = useTr();
  const { delivery } = checkoutEdition();
  const mode = getSelectedDeliveryMode(checkout);
  const modeText =
    mode && delivery.isValid(mode, checkout)
      ? `${mode.name} - ${isFreeForMembers(mode, checkout) ? tr.string(texts.FREE) : formatDeliveryPrice(tr, mode)}`
      : tr.string(texts.SELECT_DELIVERY);
  return (
    <SectionRow
      title={tr.string(texts.DELIVERY)}
      lines={[modeText]}
      disabled={disabled}
      automationId={automation.id.Checkout.DeliveryContainer}
      onPress={() => goTo({ step: 'delivery' })}
    />
  );
}

const styles = StyleSheet.create({
  modes: { gap: 16, paddingLeft: 11, paddingRight: 24, paddingVertical: 16 },
  note: { ...CheckoutStyles.textNotice, marginLeft: 13 },
  more: { alignSelf: 'flex-start', marginLeft: 13 },
});
