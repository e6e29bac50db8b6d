import { type ComponentProps, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { isConnectionFailure, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import type { OrderDetails, OrderListEntry } from '@/records/order';
import { chainActionCreators, type Dispatch, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Ruler, RulerPreset } from '@/ui/controls';
import type { Dismiss } from './contents';
import { OrderCancelForm } from './OrderCancelForm';
import { PopupStep } from './PopupStep';
import { useKeepPopupOpen } from './popupControl';

/** The back end's error code for an order that can no longer be cancelled, because it is on its way. */
export const REMORSE_PERIOD_OVER = 'REMORSE_PERIOD_OVER';

type Props = {
  orderHistory: Partial<Pick<OrderListEntry, 'guid' | 'orderId'>>;
  orderDetails?: OrderDetails;
  email?: string;
  /** Called when the popup closes after the order was cancelled, no matter how it is closed. */
  onDismiss?: () => void;
  dismiss: Dismiss<true>;
};

type Confirmation = { view: 'confirmation'; guid: string; cancelReason: string; cancelReasonOther: string };
type CancelView =
  | { view: 'form' }
  | Confirmation
  | { view: 'success' }
  | { view: 'failure'; isTooLate?: boolean }
  | { view: 'unheard'; uiMessage: string };

const testIds = automation.id.OrderCancel;
const { Order, Common } = trKeys;

async function cancelOrder(
  dispatch: Dispatch,
  { guid, cancelReason, cancelReasonOther }: Confirmation,
  orderNumber = '',
  email: string,
): Promise<CancelView> {
  const { orderModification, orderHistory } = chainActionCreators();
  try {
    const reply = await orderModification.cancelOrder(dispatch, { orderId: guid, cancelReason, cancelReasonOther });
    if (reply.canceled) return { view: 'success' };
    if (reply.errorCode === REMORSE_PERIOD_OVER) return { view: 'failure', isTooLate: true };
    // The shop also refuses if an earlier request has already cancelled the order and its answer was lost. So the
    // order's status decides.
    const { orderStatus } = await orderHistory.fetchOrderHistoryDetails(dispatch, { email, orderNumber });
    return { view: orderStatus === 'Canceled' ? 'success' : 'failure' };
  } catch (error) {
    // The connection has failed, so the shop has not refused. The message says so, and the shopper can try again before
    // the order is on its way.
    if (isConnectionFailure(error)) return { view: 'unheard', uiMessage: (error as VellsException).uiMessage };
    return { view: 'failure' };
  } finally {
    // The list of orders may show an old status, so it reloads in the background after every attempt.
    orderHistory.fetchOrderHistory(dispatch, email).catch(ignore);
  }
}

export function OrderCancelPopup({ orderHistory, email = '', onDismiss, dismiss }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const scroller = useRef<ScrollViewInstance>(null);
  const [step, setStep] = useState<CancelView>({ view: 'form' });
  const [isCancelling, setIsCancelling] = useState(false);
  useKeepPopupOpen(isCancelling);
  const close = () => dismiss({ completed: true, value: true });
  const leave = useEffectEvent(() => {
    if (step.view === 'success') onDismiss?.();
  });
  useEffect(() => () => leave(), []);

  async function confirm(confirmation: Confirmation) {
    setIsCancelling(true);
    setStep(await cancelOrder(dispatch, confirmation, orderHistory.orderId, email));
    setIsCancelling(false);
  }

  const cancelTitle = tr.string(Order.CANCEL_ORDER);
  const closeTitle = tr.string(Common.CLOSE);
  const gotIt = tr.string(Common.GOT_IT);
  return (
    <>
      <Text role="heading" style={styles.title} testID={testIds.OrderCancelPopUpTitle}>
        {cancelTitle.toUpperCase()}
      </Text>
      <Ruler preset={RulerPreset.horizontalMarginTop24} />
      {step.view === 'form' && (
        <CancelStep title={tr.string(Order.ORDER_CANCEL_REASON)} scroller={scroller}>
          <OrderCancelForm
            scrollViewRef={scroller}
            onCancel={close}
            onContinue={(cancelReason, cancelReasonOther) => {
              const { guid } = orderHistory;
              setStep(guid ? { view: 'confirmation', guid, cancelReason, cancelReasonOther } : { view: 'failure' });
            }}
          />
        </CancelStep>
      )}
      {step.view === 'confirmation' && (
        <CancelStep title={tr.string(Order.ORDER_CANCEL_CONFIRMATION)}>
          <Text style={styles.text} testID={testIds.OrderCancelFormTitle}>
            {tr.string(Order.ORDER_CANCEL_CONFIRMATION_NOTE)}
          </Text>
          <View style={styles.buttons}>
            <CTAButton
              preset={CTAButtonPreset.primary}
              title={cancelTitle.toUpperCase()}
              automationId={testIds.ContinueButton}
              disabled={isCancelling}
              loading={isCancelling}
              ignoresStrayTaps
              onDebouncedPress={() => confirm(step)}
            />
            <CTAButton
              preset={CTAButtonPreset.secondary}
              title={closeTitle.toUpperCase()}
              automationId={testIds.CloseButton}
              disabled={isCancelling}
              onDebouncedPress={close}
            />
          </View>
        </CancelStep>
      )}
      {step.view === 'success' && (
        <Outcome title={tr.string(Order.ORDER_HAS_BEEN_CANCELLED)} button={gotIt} onPress={close}>
          {tr.string(Order.ORDER_CANCELLATION_NOTE)}
          <Text style={typography.paragraphBold}>{`${email}. `}</Text>
          {tr.string(Order.ORDER_STATUS_DELAY_NOTE)}
        </Outcome>
      )}
      {step.view === 'unheard' && (
        <Outcome title={tr.string(trKeys.Error.AN_ERROR_OCCURRED)} button={closeTitle} onPress={close}>
          {step.uiMessage}
        </Outcome>
      )}
      {step.view === 'failure' && (
        <Outcome title={tr.string(Order.UNABLE_TO_CANCEL_ORDER)} button={closeTitle} onPress={close}>
          {tr.string(step.isTooLate ? Order.REMORSE_PERIOD_OVER_ERROR : Order.UNABLE_TO_CANCEL_ORDER_GENERIC_MESSAGE)}
        </Outcome>
      )}
    </>
  );
}

const CancelStep = (props: Pick<ComponentProps<typeof PopupStep>, 'title' | 'scroller' | 'children'>) => (
  <PopupStep {...props} titleId={testIds.OrderCancelFormTitle} contentStyle={styles.content} />
);

type OutcomeProps = { title: string; children: ReactNode; button: string; onPress: () => void };

const Outcome = ({ title, children, button, onPress }: OutcomeProps) => (
  <CancelStep title={title}>
    <Text style={styles.text} testID={testIds.OrderCancelPopUpNote}>
      {children}
    </Text>
    <View style={styles.buttons}>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={button.toUpperCase()}
        automationId={testIds.ContinueButton}
        onDebouncedPress={onPress}
      />
    </View>
  </CancelStep>
);

const styles = StyleSheet.create({
  title: { ...typography.header4, marginHorizontal: 48, textAlign: 'center' },
  content: { paddingHorizontal: 24, paddingBottom: 24 },
  text: typography.paragraph,
  buttons: { gap: 16, marginTop: 32 },
});
