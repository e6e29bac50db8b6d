import { useEffect, useEffectEvent } from 'react';
import { vkeDataSource } from '@/data';
import type { Benefit } from '@/records/europe';
import { useLatestAnswer } from '@/ui/useLatestAnswer';

/** The vouchers that members in this country can get for coins. Empty until they are loaded, or if loading fails. */
export function useVouchers() {
  const { answer: vouchers = [], error: failure, ask } = useLatestAnswer<Benefit[]>();
  const load = () => void ask(vkeDataSource.loyalty.FetchGoldLoopVoucherList());
  const loadOnMount = useEffectEvent(load);
  useEffect(() => loadOnMount(), []);
  return { vouchers, failure, load };
}
