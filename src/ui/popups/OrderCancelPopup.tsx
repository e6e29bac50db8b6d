import { type ReactNode, useRef, useState } from 'react';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import type { OrderDetails, OrderListEntry } from '@/records/order';
import { chainActionCreators, type Dispatch, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Ruler, RulerPreset } from '@/ui/controls';
import type { Dismiss } from './contents';
import { OrderCancelForm } from './OrderCancelForm';

/** The code with which the back end refuses an order that is on its way. */
export const REMORSE_PERIOD_OVER = 'REMORSE_PERIOD_OVER';

type Props = {
  orderHistory: Partial<Pick<OrderListEntry, 'guid'>>;
  orderDetails?: OrderDetails;
  email?: string;
  /** Once the person has seen that the order is cancelled. */
  onDismiss?: () => void;
  dismiss: Dismiss<true>;
};

type Confirmation = { view: 'confirmation'; guid: string; cancelReason: string; cancelReasonOther: string };
type Shown = { view: 'form' } | Confirmation | { view: 'success' } | { view: 'failure'; isTooLate?: boolean };

const ids = automation.id.OrderCancel;
const { Order, Common } = trKeys;

async function cancelOrder(dispatch: Dispatch, { guid, ...reason }: Confirmation, email: string): Promise<Shown> {
  const { orderModification, orderHistory } = chainActionCreators();
  const { cancelReason, cancelReasonOther } = reason;
  const reply = await orderModification.cancelOrder(dispatch, { orderId: guid, cancelReason, cancelReasonOther });
  if (!reply?.canceled) return { view: 'failure', isTooLate: reply?.errorCode === REMORSE_PERIOD_OVER };
  // The order is cancelled, whether the list can show it yet or not.
  await orderHistory.fetchOrderHistory(dispatch, email).catch(() => {});
  return { view: 'success' };
}

export function OrderCancelPopup({ orderHistory, email = '', onDismiss, dismiss }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const scroller = useRef<ScrollViewInstance>(null);
  const [shown, setShown] = useState<Shown>({ view: 'form' });
  const [isCancelling, setIsCancelling] = useState(false);
  const close = () => dismiss({ completed: true, value: true });

  async function confirm(confirmation: Confirmation) {
    setIsCancelling(true);
    setShown(await cancelOrder(dispatch, confirmation, email).catch((): Shown => ({ view: 'failure' })));
    setIsCancelling(false);
  }

  const cancelTitle = tr.string(Order.CANCEL_ORDER);
  const closeTitle = tr.string(Common.CLOSE);
  const gotIt = tr.string(Common.GOT_IT);
  return (
    <>
      <Text role="heading" style={styles.title} testID={ids.OrderCancelPopUpTitle}>
        {cancelTitle.toUpperCase()}
      </Text>
      <Ruler preset={RulerPreset.horizontalMarginTop24} />
      <ScrollView
        ref={scroller}
        style={styles.body}
        contentContainerStyle={styles.content}
        alwaysBounceVertical={false}
        keyboardShouldPersistTaps="handled"
      >
        {shown.view === 'form' && (
          <>
            <Title>{tr.string(Order.ORDER_CANCEL_REASON)}</Title>
            <OrderCancelForm
              scrollViewRef={scroller}
              onCancel={close}
              onContinue={(cancelReason, cancelReasonOther) => {
                const { guid } = orderHistory;
                setShown(guid ? { view: 'confirmation', guid, cancelReason, cancelReasonOther } : { view: 'failure' });
              }}
            />
          </>
        )}
        {shown.view === 'confirmation' && (
          <>
            <Title>{tr.string(Order.ORDER_CANCEL_CONFIRMATION)}</Title>
            <Text style={styles.text} testID={ids.OrderCancelFormTitle}>
              {tr.string(Order.ORDER_CANCEL_CONFIRMATION_NOTE)}
            </Text>
            <View style={styles.buttons}>
              <CTAButton
                preset={CTAButtonPreset.primary}
                title={cancelTitle.toUpperCase()}
                automationId={ids.ContinueButton}
                disabled={isCancelling}
                loading={isCancelling}
                onDebouncedPress={() => confirm(shown)}
              />
              <CTAButton
                preset={CTAButtonPreset.secondary}
                title={closeTitle.toUpperCase()}
                automationId={ids.CloseButton}
                disabled={isCancelling}
                onDebouncedPress={close}
              />
            </View>
          </>
        )}
        {shown.view === 'success' && (
          <Outcome
            title={tr.string(Order.ORDER_HAS_BEEN_CANCELLED)}
            button={gotIt}
            onPress={() => {
              close();
              onDismiss?.();
            }}
          >
            {tr.string(Order.ORDER_CANCELLATION_NOTE)}
            <Text style={typography.paragraphBold}>{`${email}. `}</Text>
            {tr.string(Order.ORDER_STATUS_DELAY_NOTE)}
          </Outcome>
        )}
        {shown.view === 'failure' && (
          <Outcome title={tr.string(Order.UNABLE_TO_CANCEL_ORDER)} button={closeTitle} onPress={close}>
            {tr.string(
              shown.isTooLate ? Order.REMORSE_PERIOD_OVER_ERROR : Order.UNABLE_TO_CANCEL_ORDER_GENERIC_MESSAGE,
            )}
          </Outcome>
        )}
      </ScrollView>
    </>
  );
}

const Title = ({ children }: { children: string }) => (
  <Text style={styles.question} testID={ids.OrderCancelFormTitle}>
    {children}
  </Text>
);

type OutcomeProps = { title: string; children: ReactNode; button: string; onPress: () => void };

const Outcome = ({ title, children, button, onPress }: OutcomeProps) => (
  <View aria-live="polite">
    <Title>{title}</Title>
    <Text style={styles.text} testID={ids.OrderCancelPopUpNote}>
      {children}
    </Text>
    <View style={styles.buttons}>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={button.toUpperCase()}
        automationId={ids.ContinueButton}
        onDebouncedPress={onPress}
      />
    </View>
  </View>
);

const styles = StyleSheet.create({
  title: { ...typography.header4, marginHorizontal: 48, textAlign: 'center' },
  body: { flexGrow: 0, flexShrink: 1, maxHeight: 620 },
  content: { padding: 24 },
  question: { ...typography.paragraphBold, marginBottom: 16 },
  text: typography.paragraph,
  buttons: { gap: 16, marginTop: 32 },
});
