import { VellsClient } from '@/core/client';
import { isUserCancelled } from '@/core/errors';
import { runtime } from '@/core/runtime';
import type { Order, PlacedOrder } from '@/records/order';
import { fetchCartApiFactory, forgetOrderedCart, getCartGuid } from './cart';
import { payOnce } from './openPayment';
import { fetchOrderApi } from './orders';
import type { PaymentAttempt } from './paymentRecord';

/**
 * Reads an order that certainly exists, with retries. If all attempts fail, the result contains only the order number.
 */
export async function readPlacedOrder(client: VellsClient, code: string): Promise<PlacedOrder> {
  for (const pause of [0, 500, 1500]) {
    await new Promise((resolve) => setTimeout(resolve, pause));
    try {
      return await fetchOrderApi(client)({ code });
    } catch (error) {
      if (isUserCancelled(error)) break;
    }
  }
  return { code, allocatedOrderNumber: code };
}

/** Resolves to the shop's record of an order, or to `undefined` if there is none or the request fails. */
export const findOrderRecord = (client: VellsClient, code: string): Promise<Order | undefined> =>
  fetchOrderApi(client)({ code }).catch(() => undefined);

/**
 * The shop closes the cart when it places the order. So an order record counts only if its cart is gone. Otherwise, the
 * payment was refused or is not finished.
 */
async function findOrderOfClosedCart(client: VellsClient, { code, guid }: Pick<PaymentAttempt, 'code' | 'guid'>) {
  const record = await findOrderRecord(client, code);
  const bag = record && (await fetchCartApiFactory(client)().catch(() => undefined));
  return bag && bag.guid !== guid ? record : undefined;
}

/** Finds the order that was placed with a payment. Resolves to `undefined` if the shop has none. */
export async function findPaidOrder(attempt: PaymentAttempt): Promise<PlacedOrder | undefined> {
  const client = VellsClient.getInstance();
  return attempt.isOrdered ? readPlacedOrder(client, attempt.code) : findOrderOfClosedCart(client, attempt);
}

type Operation<Arguments extends unknown[], Reply> = (client: VellsClient) => (...values: Arguments) => Promise<Reply>;

/**
 * For operations that pay and place the order in one request. After a lost answer, this looks for the order, and
 * `toReply` converts the order to the reply that was lost.
 */
export const withOrderLookup =
  <Arguments extends unknown[], Reply>(
    createOperation: Operation<Arguments, Reply>,
    toReply: (order: Order) => Reply,
  ) =>
  (client: VellsClient) => {
    const place = createOperation(client);
    return async (...values: Arguments): Promise<Reply> => {
      const guid = await getCartGuid(client);
      const { allocatedOrderNumber: code = '' } = runtime.getState().cart.data;
      const reply = await payOnce(
        { guid, code },
        () => place(...values),
        async (attempt) => {
          const order = await findOrderOfClosedCart(client, attempt);
          return order && toReply(order);
        },
      );
      await forgetOrderedCart(client, guid);
      return reply;
    };
  };
