import type { VellsClient } from '@/core/client';
import {
  createAndLogVellsError,
  isAnswerLost,
  isConnectionFailure,
  type VellsErrorType,
  type VellsException,
} from '@/core/errors';
import type { Order } from '@/records/order';
import { getCartGuid, leaveCart } from './cart';
import { type Attempt, atWork, isLongAgo, openLedger, orderIsMade, whilePaying } from './ledger';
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

/** Who was not let in has heard nothing of the order. */
const closedDoors: VellsErrorType[] = [
  'UserCancelledLogin',
  'InvalidHybrisTokenLocal',
  'InvalidHybrisTokenRemote',
  'SiteForbidden',
];

/** The shop itself has said no, in words. */
export const isRefusal = (error: VellsException) => !isAnswerLost(error) && !closedDoors.includes(error.errorType);

/** The answer got lost or makes no sense, or the cart is gone, perhaps because it has become an order. */
export const mayHaveOrdered = (error: VellsException) => error.errorType === 'CartNotFound' || isAnswerLost(error);

/** Nobody has heard the shop out, which may still be at work. */
export const isLeftAtWork = (error: unknown) =>
  isConnectionFailure(error) || [502, 504].includes((error as VellsException | undefined)?.responseStatus ?? 0);

/**
 * Whether the shop may have missed a payment, after it was told what the bank has said. One that breaks down over it gets
 * its time; where no connection holds, nobody has told it yet.
 */
export const isUnheard = (error: unknown, { unheardUntil = 0 }: Attempt): boolean =>
  isConnectionFailure(error) ? !isLongAgo(unheardUntil) : isAnswerLost(error) && unheardUntil > Date.now();

/** The order that a cart has become, if it has. Fails where nobody can tell. */
export const findOrder = (client: VellsClient, guid: string): Promise<Order | undefined> =>
  readPlacedOrder(client, guid).catch((error) => {
    if (!isRefusal(error)) throw error;
    return undefined;
  });

/**
 * The order that there is although the shop has refused to make one: a connection that sends a request again by itself
 * only brings the second answer. Fails where nobody can tell.
 */
export const findOrderBeforeRefusal = (client: VellsClient, guid: string): Promise<Order | undefined> =>
  fetchOrderApi(client)({ code: guid }).then(
    (order) => (order.status === 'CANCELLED' ? undefined : order),
    (error) => {
      if (!isRefusal(error)) throw stillUnsettled(error);
      return undefined;
    },
  );

/** What the shopper reads as long as nobody can tell whether he has paid. */
export const stillUnsettled = (error: VellsException) =>
  error.errorType === 'UserCancelledLogin' || error.errorType === 'PaymentOpen'
    ? error
    : createAndLogVellsError({ devNote: error.name, errorType: 'PaymentUnsettled' });

/** After what may have ordered the cart has failed: the order that it has become all the same, if it has. */
async function orderAfter(error: VellsException, client: VellsClient, guid: string): Promise<Order | undefined> {
  if (mayHaveOrdered(error)) return findOrder(client, guid).catch((failure) => Promise.reject(stillUnsettled(failure)));
  if (!isRefusal(error)) throw error;
  return findOrderBeforeRefusal(client, guid);
}

type Operation<Arguments extends unknown[], Reply> = (client: VellsClient) => (...values: Arguments) => Promise<Reply>;

/**
 * Makes an operation that orders the cart do so once. When its answer is lost or unreadable, the order is looked up, and
 * what `answer` makes of it is the result. Not every reply need be an order. `known`: what whoever looks next can do
 * where there is none.
 */
export const placement =
  <Arguments extends unknown[], Reply>(
    make: Operation<Arguments, Reply>,
    answer: (order: Order) => Reply,
    hasOrdered: (reply: Reply) => boolean = () => true,
    known: (...values: Arguments) => Pick<Attempt, 'bag' | 'held'> = () => ({}),
  ) =>
  (client: VellsClient) => {
    const place = make(client);
    async function order(values: Arguments): Promise<Reply> {
      const page = await openLedger(client);
      const guid = await getCartGuid(client);
      const attempt = { ...known(...values), guid };
      await page.write(atWork(attempt));
      const reply = await place(...values).catch(async (error: VellsException) => {
        const isAtWork = isLeftAtWork(error);
        if (isAtWork) await page.write(atWork(attempt));
        const placed = await orderAfter(error, client, guid);
        if (placed) return answer(placed);
        if (isAtWork || (attempt.held && isAnswerLost(error))) throw stillUnsettled(error);
        await page.clear();
        throw error;
      });
      const placed = hasOrdered(reply) || (await findOrderBeforeRefusal(client, guid));
      if (!placed) {
        await page.clear();
        return reply;
      }
      await orderIsMade(page, { guid });
      await leaveCart(client, guid);
      return placed === true ? reply : answer(placed);
    }
    return (...values: Arguments): Promise<Reply> => whilePaying(() => order(values));
  };
