import type { VellsClient } from '@/core/client';
import { isAnswerLost, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { storedText } from '@/core/storage';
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
export const mayHaveOrdered = (error: VellsException) => error.errorType === 'CartNotFound' || isAnswerLost(error);

/** The order that a cart has become, if it has. Fails where nobody can tell. */
export const findOrder = (client: VellsClient, guid: string): Promise<Order | undefined> =>
  readPlacedOrder(client, guid).catch((error) => {
    if (mayHaveOrdered(error)) throw error;
    return undefined;
  });

/** The cart that was to be ordered, until the shopper has been told what became of it. It outlives the app. */
const unanswered = storedText('unanswered_order');
const forget = () => unanswered.remove().catch(ignore);

/** The cart whose order this run of the app knows, and is about to show. */
let heardOf: string | undefined;

/** The cart is an order now. Should the app end before it shows that, its next start does. */
export async function orderIsMade(guid: string): Promise<void> {
  heardOf = guid;
  await unanswered.set(guid).catch(ignore);
}

/** The shopper sees his order: the next start of the app has nothing to tell. */
export const orderIsTold = forget;

/** Whoever has begun an order tells how it ends: only then it can be lost. */
let last: Promise<unknown> = Promise.resolve();

async function lookFor(client: VellsClient, guid: string): Promise<Order | undefined> {
  const lost = await unanswered.get();
  if (!lost || lost === guid || lost === heardOf) return undefined;
  try {
    const order = await readPlacedOrder(client, lost);
    heardOf = lost;
    return order;
  } catch (error) {
    if (!mayHaveOrdered(error as VellsException)) await forget();
    return undefined;
  }
}

/**
 * An order whose answer never came, since the connection or the app was gone, takes its cart with it all the same.
 * `guid` is the cart that is there now. Nothing where no order is missing, or as long as it cannot be read.
 */
export function findLostOrder(client: VellsClient, guid: string): Promise<Order | undefined> {
  const found = last.catch(ignore).then(() => lookFor(client, guid));
  last = found;
  return found;
}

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
    async function order(values: Arguments): Promise<Reply> {
      const guid = await getCartGuid(client);
      heardOf = undefined;
      await unanswered.set(guid).catch(ignore);
      const reply = await placeOrFind(guid, values).catch(async (error) => {
        if (!mayHaveOrdered(error)) await forget();
        throw error;
      });
      heardOf = guid;
      // It is no cart any more: what a guest adds next needs another one.
      if (client.isGuestUser()) await clearGuestCartGuid(client.getAppCountry());
      return reply;
    }
    return (...values: Arguments): Promise<Reply> => {
      const placed = order(values);
      last = placed;
      return placed;
    };
  };
