import { VellsClient } from '@/core/client';
import { isOwnChoice } from '@/core/errors';
import { runtime } from '@/core/runtime';
import type { Order, PlacedOrder } from '@/records/order';
import { fetchCartApiFactory, getCartGuid, leaveCart } from './cart';
import type { Attempt } from './ledger';
import { payOnce } from './openPayment';
import { fetchOrderApi } from './orders';

/** Reads an order that exists, and does not give up at once. Where it can't be read, it is known by its number. */
export async function readPlacedOrder(client: VellsClient, code: string): Promise<PlacedOrder> {
  for (const pause of [0, 500, 1500]) {
    await new Promise((resolve) => setTimeout(resolve, pause));
    try {
      return await fetchOrderApi(client)({ code });
    } catch (error) {
      if (isOwnChoice(error)) break;
    }
  }
  return { code, allocatedOrderNumber: code };
}

/** What the shop has under a number; nothing where there is none, or nobody can tell. */
export const findRecord = (client: VellsClient, code: string): Promise<Order | undefined> =>
  fetchOrderApi(client)({ code }).catch(() => undefined);

/**
 * The shop closes the bag with its order. As long as it is there, the record under its number is that of a payment that
 * was refused, or is yet to come.
 */
async function findOrder(client: VellsClient, { code, guid }: Pick<Attempt, 'code' | 'guid'>) {
  const record = await findRecord(client, code);
  const bag = record && (await fetchCartApiFactory(client)().catch(() => undefined));
  return bag && bag.guid !== guid ? record : undefined;
}

/** The order that a payment has become, as far as the shop can tell. */
export async function askForOrder(attempt: Attempt): Promise<PlacedOrder | undefined> {
  const client = VellsClient.getInstance();
  return attempt.isOrdered ? readPlacedOrder(client, attempt.code) : findOrder(client, attempt);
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
        async (attempt) => {
          const order = await findOrder(client, attempt);
          return order && answer(order);
        },
      );
      await leaveCart(client, guid);
      return reply;
    };
  };
