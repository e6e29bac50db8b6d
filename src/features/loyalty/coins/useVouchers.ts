import { useEffect, useEffectEvent } from 'react';
import { vkeDataSource } from '@/data';
import type { Benefit } from '@/records/europe';
import { useLatestAnswer } from '@/ui/useLatestAnswer';

/** What members of the country can have for their coins. None until it is known, and none when it cannot be read. */
export function useVouchers() {
  const { answer: vouchers = [], error: failure, ask } = useLatestAnswer<Benefit[]>();
  const load = () => void ask(vkeDataSource.loyalty.FetchGoldLoopVoucherList());
  const arrive = useEffectEvent(load);
  useEffect(() => arrive(), []);
  return { vouchers, failure, load };
}
