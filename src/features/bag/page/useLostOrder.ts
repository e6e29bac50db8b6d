import { useEffect } from 'react';
import { useAppDispatch } from '@/store';
import { tellOfLastOrder } from '@/ui/purchase/lastOrder';

/** Nobody should look at his bag and wonder what has become of the order that he has sent. */
export function useLostOrder(guid: string | undefined, isBusy: boolean): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    if (guid && !isBusy) void tellOfLastOrder(dispatch);
  }, [guid, isBusy, dispatch]);
}
