import { useEffect, useEffectEvent } from 'react';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { rememberPerson } from '@/core/person';
import { findLostOrder } from '@/data/placement';
import { useAppDispatch } from '@/store';
import { trackOrderConfirmation } from '@/store/checkoutEvents';
import { confirmationOf, readPurchase } from '@/store/confirmation';
import { ToastNotification } from '@/ui/toast';
import { bagEdition } from '../editions';
import { clearMarkers } from './markers';

/** The connection or the app was gone when an order was answered. Nobody should wonder where his bag is, or order again. */
export function useLostOrder(guid: string | undefined, isBusy: boolean): void {
  const dispatch = useAppDispatch();
  const confirm = useEffectEvent(async (current: string) => {
    const isSamePerson = rememberPerson();
    const settled = await bagEdition().settlePayment?.(dispatch);
    if (!isSamePerson()) return;
    if (settled && 'refusal' in settled) return ToastNotification(settled.refusal, 'negative');
    const order = settled?.order ?? (await findLostOrder(VellsClient.getInstance(), current));
    if (!order || !isSamePerson()) return;
    clearMarkers(dispatch);
    const purchase = readPurchase(order);
    trackOrderConfirmation(order, purchase.emailID);
    const passProps = confirmationOf(purchase, order);
    await navShowModal({ name: 'OrderConfirmationDetailsScreen', passProps });
  });
  useEffect(() => {
    if (guid && !isBusy) confirm(guid).catch(ignore);
  }, [guid, isBusy]);
}
