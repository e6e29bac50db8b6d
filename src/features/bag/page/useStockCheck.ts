import { useEffect, useEffectEvent, useState } from 'react';
import { getEntryKey } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import type { CartEntry } from '@/records/cart';
import { actionCreators, getState, useAppDispatch } from '@/store';
import { bagEdition } from '../editions';

/** A text that changes when a product or a quantity changes. The stock must then be checked again. */
const getFingerprint = (entries: CartEntry[]) => entries.map((entry) => getEntryKey(entry) + entry.quantity).join();

type Reservation = ReturnType<typeof getState>['cart']['reservationDetails'];

/**
 * The orders that the shop has refused because a product is out of stock. The key is the reservation that replaced the
 * one of the order. This is no state of the page, because the shopper may close the bag and return.
 */
const refusedOrders = new WeakMap<object, { entries: CartEntry[]; reservation: Reservation }>();

/** True if the shopper has removed an entry of the order, or some units of it. */
const isReduced = (orderedEntries: CartEntry[], entries: CartEntry[]) =>
  orderedEntries.some(
    (ordered) =>
      !entries.some((entry) => getEntryKey(entry) === getEntryKey(ordered) && entry.quantity >= ordered.quantity),
  );

/** Checks the stock of the entries, one request at a time, and again whenever they have changed. */
export function useStockCheck(entries: CartEntry[], isWanted: boolean) {
  const dispatch = useAppDispatch();
  /** The fingerprint of the entries that were checked last. */
  const [checkedFingerprint, setCheckedFingerprint] = useState<string>();
  const [isChecking, setIsChecking] = useState(false);
  const fingerprint = getFingerprint(entries);
  // An empty bag needs no check, for example after an order.
  const isKnown = fingerprint === '' || fingerprint === checkedFingerprint;
  const checkStock = useEffectEvent(async () => {
    setIsChecking(true);
    const refusedOrder = refusedOrders.get(getState().cart.reservationDetails ?? {});
    // The missing product may be gone now, so the other ones count as reserved again. If it is not, the shop refuses the
    // next order, too.
    if (refusedOrder && isReduced(refusedOrder.entries, entries))
      actionCreators.cart.setReservationDetails(dispatch, refusedOrder.reservation);
    const checkedEntries = await bagEdition().checkStock?.(dispatch).catch(ignore);
    setCheckedFingerprint(checkedEntries ? getFingerprint(checkedEntries) : fingerprint);
    setIsChecking(false);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: new entries need a check, even if the old ones had none
  useEffect(() => {
    if (isWanted && !isKnown && !isChecking) void checkStock();
  }, [isWanted, isKnown, isChecking, fingerprint]);
  return {
    isStockKnown: isKnown && !isChecking,
    /** Call it after reading the bag, because the known stock may be outdated. */
    forgetStock() {
      if (!bagEdition().isStockKnown?.()) setCheckedFingerprint(undefined);
    },
    /** Call it after the shop has refused an order because a product is out of stock. */
    checkStockAgain() {
      // Reserved units count as available, but the shop has not accepted this reservation.
      const { reservationDetails: reservation } = getState().cart;
      if (reservation) {
        const endedReservation = { ...reservation, expiredAt: 0 };
        refusedOrders.set(endedReservation, { entries, reservation });
        actionCreators.cart.setReservationDetails(dispatch, endedReservation);
      }
      setCheckedFingerprint(undefined);
    },
  };
}
