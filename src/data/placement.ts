import type { VellsClient } from '@/core/client';
import { isConnectionFailure, type VellsException } from '@/core/errors';
import type { Order } from '@/records/order';
import { clearGuestCartGuid, getCartGuid } from './cart';
import { fetchOrderApi } from './orders';

const pauses = [500, 1500];

/** Reads an order that exists, or may exist, and does not give up at once: paying again would be worse. */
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

/** The answer got lost or makes no sense, or the cart is gone, perhaps because it has become an order. */
export const mayHaveOrdered = (error: VellsException) => {
  const { errorType, responseStatus: status = 400 } = error;
  return (
    errorType === 'CartNotFound' ||
    isConnectionFailure(error) ||
    (errorType === 'Unexpected' && (status < 300 || status >= 500))
  );
};

type Operation<Arguments extends unknown[], Reply> = (client: VellsClient) => (...values: Arguments) => Promise<Reply>;

/**
 * Makes an operation that orders the cart do so once. When its answer is lost or unreadable, the order is looked up, and
 * what `answer` makes of it is the result.
 */
export const placement =
  <Arguments extends unknown[], Reply>(make: Operation<Arguments, Reply>, answer: (order: Order) => Reply) =>
  (client: VellsClient) => {
    const place = make(client);
    const placeOrFind = async (guid: string, values: Arguments): Promise<Reply> => {
      try {
        return await place(...values);
      } catch (error) {
        if (!mayHaveOrdered(error as VellsException)) throw error;
        const order = await readPlacedOrder(client, guid).catch(() => undefined);
        if (!order) throw error;
        return answer(order);
      }
    };
    return async (...values: Arguments): Promise<Reply> => {
      const reply = await placeOrFind(await getCartGuid(client), values);
      // It is no cart any more: what a guest adds next needs another one.
      if (client.isGuestUser()) await clearGuestCartGuid(client.getAppCountry());
      return reply;
    };
  };
