import { useEffect, useState } from 'react';
import { vkeDataSource } from '@/data';
import type { Benefit } from '@/records/europe';

/** What members of the country can have for their coins. Nothing until it is known, and nothing when it cannot be read. */
export function useVouchers(): Benefit[] {
  const [vouchers, setVouchers] = useState<Benefit[]>([]);
  useEffect(() => {
    vkeDataSource.loyalty.FetchGoldLoopVoucherList().then(setVouchers, () => {});
  }, []);
  return vouchers;
}
