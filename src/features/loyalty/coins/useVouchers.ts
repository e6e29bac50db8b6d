import { useEffect, useEffectEvent, useState } from 'react';
import { vkeDataSource } from '@/data';
import type { Benefit } from '@/records/europe';
import type { ShownError } from '@/ui/controls';

/** What members of the country can have for their coins. None until it is known, and none when it cannot be read. */
export function useVouchers() {
  const [vouchers, setVouchers] = useState<Benefit[]>([]);
  const [failure, setFailure] = useState<ShownError>();

  function load() {
    setFailure(undefined);
    vkeDataSource.loyalty.FetchGoldLoopVoucherList().then(setVouchers, setFailure);
  }
  const arrive = useEffectEvent(load);
  useEffect(() => arrive(), []);

  return { vouchers, failure, load };
}
