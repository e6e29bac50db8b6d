import type { VellsClient } from '@/core/client';
import type { VellsException } from '@/core/errors';
import { runtime } from '@/core/runtime';
import type { Order } from '@/records/order';
import { fetchCartApiFactory, getCartGuid, leaveCart } from './cart';
import { payOnce } from './openPayment';
import { fetchOrderApi } from './orders';

const pauses = [500, 1500];

/** Reads an order that exists, and does not give up at once. */
export async function readPlacedOrder(client: VellsClient, code: string): Promise<Order> {
  const read = fetchOrderApi(client);
  for (const pause of pauses) {
    try {
      return await read({ code });
    } catch (error) {
      if ((error as VellsException).errorType === 'UserCancelledLogin') throw error;
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  return read({ code });
}

/** What the shop has under a number; nothing where there is none, or nobody can tell. */
export const findRecord = (client: VellsClient, code: string): Promise<Order | undefined> =>
  fetchOrderApi(client)({ code }).catch(() => undefined);

/**
 * The shop closes the bag with its order. As long as it is there, the record under its number is that of a payment that
 * was refused, or is yet to come.
 */
export async function orderOf(client: VellsClient, guid: string, record?: Order): Promise<Order | undefined> {
  const bag = record && (await fetchCartApiFactory(client)().catch(() => undefined));
  return bag && bag.guid !== guid ? record : undefined;
}

type Operation<Arguments extends unknown[], Reply> = (client: VellsClient) => (...values: Arguments) => Promise<Reply>;

/** For operations that pay and order in one. `answer`: what they would have said of an order that had to be looked up. */
export const placement =
  <Arguments extends unknown[], Reply>(make: Operation<Arguments, Reply>, answer: (order: Order) => Reply) =>
  (client: VellsClient) => {
    const place = make(client);
    return async (...values: Arguments): Promise<Reply> => {
      const guid = await getCartGuid(client);
      const { allocatedOrderNumber: code = '' } = runtime.getState().cart.data;
      const reply = await payOnce(
        { guid, code },
        () => place(...values),
        async () => {
          const order = await orderOf(client, guid, await findRecord(client, code));
          return order && answer(order);
        },
      );
      await leaveCart(client, guid);
      return reply;
    };
  };
