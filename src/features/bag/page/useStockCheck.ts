import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getEntryKey } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import type { CartEntry } from '@/records/cart';
import { actionCreators, getState, useAppDispatch } from '@/store';
import { bagEdition } from '../editions';

/** A text that changes when a product or a quantity changes. The stock must then be checked again. */
const getFingerprint = (entries: CartEntry[]) => entries.map((entry) => getEntryKey(entry) + entry.quantity).join();

/** Checks the stock of the entries, one request at a time, and again whenever they have changed. */
export function useStockCheck(entries: CartEntry[], isWanted: boolean) {
  const dispatch = useAppDispatch();
  /** The fingerprint of the entries that were checked last. */
  const [checkedFingerprint, setCheckedFingerprint] = useState<string>();
  const [isChecking, setIsChecking] = useState(false);
  /** The reservation of a refused order, and the number of entries in the bag at that time. */
  const refused = useRef<Pick<ReturnType<typeof getState>['cart'], 'reservationDetails'> & { size: number }>(undefined);
  const fingerprint = getFingerprint(entries);
  // An empty bag needs no check, for example after an order.
  const isKnown = fingerprint === '' || fingerprint === checkedFingerprint;
  const checkStock = useEffectEvent(async () => {
    setIsChecking(true);
    // The shopper has probably removed the missing product, so the other ones count as reserved again.
    if (refused.current && entries.length < refused.current.size) {
      if (getState().cart.reservationDetails?.expiredAt === 0)
        actionCreators.cart.setReservationDetails(dispatch, refused.current.reservationDetails);
      refused.current = undefined;
    }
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
      const { reservationDetails } = getState().cart;
      refused.current = { reservationDetails, size: entries.length };
      if (reservationDetails)
        actionCreators.cart.setReservationDetails(dispatch, { ...reservationDetails, expiredAt: 0 });
      setCheckedFingerprint(undefined);
    },
  };
}
