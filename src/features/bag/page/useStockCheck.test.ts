import { act, renderHook, waitFor } from '@testing-library/react-native';
import { createElement, type PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import type { CartEntry } from '@/records/cart';
import { actionCreators, createReduxStore } from '@/store';
import { getReservedQuantity } from '@/store/flows/availability';
import { useStockCheck } from './useStockCheck';

const store = createReduxStore();
const wrapper = ({ children }: PropsWithChildren) => createElement(Provider, { store, children });
const createEntry = (code: string, quantity: number) => ({ product: { code }, quantity }) as CartEntry;
const [socks, caps, belt] = [createEntry('socks', 2), createEntry('cap', 2), createEntry('belt', 1)];

test.each([
  ['the same bag', [socks, caps], 0],
  ['a bag with one more product', [socks, caps, belt], 0],
  ['a bag with fewer caps', [socks, createEntry('cap', 1)], 2],
  ['a bag with a belt in place of the caps', [socks, belt], 2],
])(
  'after an order was refused for stock, reserved units only count once something is gone: %s',
  async (_bag, entries, count) => {
    const item = { id: 'socks', isAllocated: true, shipVia: '', totalAllocatedQuantity: '2', allocationDetails: [] };
    const reservation = { reservationItems: [item], skipRequest: false, expiredAt: Date.now() + 60_000 };
    actionCreators.cart.setReservationDetails(store.dispatch, reservation);
    const openBag = (content: CartEntry[]) => renderHook(() => useStockCheck(content, true), { wrapper });
    const isChecked = ({ result }: Awaited<ReturnType<typeof openBag>>) =>
      waitFor(() => expect(result.current.isStockKnown).toBe(true));

    const firstVisit = await openBag([socks, caps]);
    await isChecked(firstVisit);
    expect(getReservedQuantity(undefined, 'socks')).toBe(2);
    await act(async () => firstVisit.result.current.checkStockAgain());
    await isChecked(firstVisit);
    expect(getReservedQuantity(undefined, 'socks')).toBe(0);
    await firstVisit.unmount();
    await isChecked(await openBag(entries));
    expect(getReservedQuantity(undefined, 'socks')).toBe(count);
  },
);
