import { useEffect, useEffectEvent, useState } from 'react';
import { getEntryKey } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import type { CartEntry } from '@/records/cart';
import { useAppDispatch } from '@/store';
import { bagEdition } from '../editions';

/** A text that changes when a product or a quantity changes. The stock must then be checked again. */
const getFingerprint = (entries: CartEntry[]) => entries.map((entry) => getEntryKey(entry) + entry.quantity).join();

/** Checks the stock of the entries, one request at a time, and again whenever they have changed. */
export function useStockCheck(entries: CartEntry[], isWanted: boolean) {
  const dispatch = useAppDispatch();
  /** The fingerprint of the entries that were checked last. */
  const [checked, setChecked] = useState<string>();
  const [isAsking, setIsAsking] = useState(false);
  const wanted = getFingerprint(entries);
  // An empty bag needs no check, for example after an order.
  const isKnown = wanted === '' || wanted === checked;
  const ask = useEffectEvent(async () => {
    setIsAsking(true);
    const judged = await bagEdition().checkStock?.(dispatch).catch(ignore);
    setChecked(judged ? getFingerprint(judged) : wanted);
    setIsAsking(false);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: new entries need a check, even if the old ones had none
  useEffect(() => {
    if (isWanted && !isKnown && !isAsking) void ask();
  }, [isWanted, isKnown, isAsking, wanted]);
  return {
    isStockKnown: isKnown && !isAsking,
    /** Call it after reading the bag, because the known stock may be outdated. */
    forgetStock() {
      if (!bagEdition().isStockKnown?.()) setChecked(undefined);
    },
  };
}
