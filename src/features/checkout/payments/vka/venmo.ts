import { PaymentMode } from '@/commerce/payment';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { venmoEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { vkaDataSource } from '@/data';
import { waitForBank } from '@/data/openPayment';
import { tr, trKeys } from '@/i18n';
import type { Subscription } from '@/platform/events';
import { actionCreators, vkaFlows } from '@/store';
import {
  PaymentMethod,
  PaymentSelectionEvent,
  trackPaymentInfoEntered,
  trackPaymentSelection,
} from '@/store/checkoutEvents';
import type { PaymentHandler } from '../types';
import { readDeviceData, Venmo, VenmoEventType } from './venmoBridge';

type Approval = { user: string; nonce?: string };

/** Receives the answer of the Venmo app. If the shopper opens the app again, only the new answer counts. */
let approvalListener: Subscription | undefined;

/** Opens the Venmo app and resolves to its answer, or to `undefined` if the shopper cancels there. */
const waitForApproval = () =>
  waitForBank(
    new Promise<Approval | { refusal: string } | undefined>((end) => {
      approvalListener?.remove();
      approvalListener = Venmo.addVenmoListener(({ type, data: { description: user, nonce, message } = {} }) => {
        if (type === VenmoEventType.PAYMENT_NONCE_CREATED && user) end({ user, nonce });
        else if (type === VenmoEventType.PAYMENT_CANCELLED) end(undefined);
        else if (type === VenmoEventType.PAYMENT_ERROR)
          end({ refusal: message || tr.string(trKeys.Checkout.VENMO_GENERIC_ERROR) });
      });
      Venmo.launch();
    }),
  );

export const venmo: PaymentHandler = {
  watch(_dispatch, report) {
    let isOver = false;
    let readiness: Subscription | undefined;
    async function start() {
      if (!venmoEnabled()) return;
      const { data } = await vkaDataSource.venmo.fetchVenmoClientToken();
      const token = data?.createClientToken?.clientToken;
      if (!token || isOver) return;
      readiness = Venmo.addVenmoListener(({ type }) => {
        if (type === VenmoEventType.VENMO_READY) report({ venmo: true });
        if (type === VenmoEventType.VENMO_APP_NOT_INSTALLED || type === VenmoEventType.VENMO_MERCHANT_DISABLED)
          report({ venmo: false });
      });
      Venmo.init(token);
    }
    start().catch(ignore);
    return () => {
      isOver = true;
      Venmo.removeVenmoListener(readiness);
      Venmo.removeVenmoListener(approvalListener);
      Venmo.dispose();
    };
  },
  continuesOnTap: true,
  async onContinue({ dispatch, getCheckout }) {
    const { cart, entries, venmoInfo } = getCheckout();
    trackPaymentSelection(PaymentSelectionEvent.SELECTED, PaymentMethod.VENMO, entries);
    if (venmoInfo?.paymentId && venmoInfo.user) return true;
    // This only rejects if the shopper has left the Venmo app without an answer.
    const approval = await waitForApproval().catch(ignore);
    if (!approval || 'refusal' in approval) return approval ?? false;
    actionCreators.cart.setVenmoInfo(dispatch, approval);
    trackPaymentInfoEntered(PaymentMethod.VENMO, cart.allocatedOrderNumber ?? '');
    return true;
  },
  isReady: ({ offered, venmoInfo }) =>
    Boolean(offered.venmo && (venmoInfo?.nonce || (venmoInfo?.paymentId && venmoInfo.user))),
  async placeOrder(dispatch, { venmoInfo: { user, paymentId, nonce } = {} }) {
    if (!nonce && !(user && paymentId))
      throw createAndLogVellsError({ devNote: 'Missing required params for placing venmo order: ["nonce"]' });
    const payer = paymentId ? { user } : { nonce };
    try {
      const order = await vkaFlows.cart.placeVenmoOrder(dispatch, { deviceData: await readDeviceData(), ...payer });
      return { order: { ...order, paymentMethod: PaymentMode.venmo } };
    } catch (error) {
      // An approval is valid for one attempt. While the outcome is unknown, the attempt is not over, and the approval
      // is kept.
      const isOver = (error as VellsException).errorType !== 'PaymentUnsettled';
      if (!paymentId && isOver) actionCreators.cart.setVenmoInfo(dispatch, undefined);
      throw error;
    }
  },
};
