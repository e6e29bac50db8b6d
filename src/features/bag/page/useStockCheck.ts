import { useEffect, useEffectEvent, useState } from 'react';
import { entryKey } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import type { CartEntry } from '@/records/cart';
import { useAppDispatch } from '@/store';
import { bagEdition } from '../editions';

/** Another answer is worth asking for as soon as this changes. */
const fingerprint = (entries: CartEntry[]) => entries.map((entry) => entryKey(entry) + entry.quantity).join();

/** Asks what there is of the entries, one question at a time, and again whenever they have changed. */
export function useStockCheck(entries: CartEntry[], isWanted: boolean) {
  const dispatch = useAppDispatch();
  /** The entries that the last answer is about. */
  const [checked, setChecked] = useState<string>();
  const [isAsking, setIsAsking] = useState(false);
  const wanted = fingerprint(entries);
  // Of nothing there is nothing to ask, such as after an order.
  const isKnown = wanted === '' || wanted === checked;
  const ask = useEffectEvent(async () => {
    setIsAsking(true);
    const judged = await bagEdition().checkStock?.(dispatch).catch(ignore);
    setChecked(judged ? fingerprint(judged) : wanted);
    setIsAsking(false);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: other entries are asked for even if these were never answered
  useEffect(() => {
    if (isWanted && !isKnown && !isAsking) void ask();
  }, [isWanted, isKnown, isAsking, wanted]);
  return {
    isStockKnown: isKnown && !isAsking,
    /** The bag has been read: what was known of its stock may be old. */
    forgetStock() {
      if (!bagEdition().isStockKnown?.()) setChecked(undefined);
    },
  };
}
