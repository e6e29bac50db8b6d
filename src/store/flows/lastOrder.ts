import pick from 'lodash/pick';
import sumBy from 'lodash/sumBy';
import { adyenReturnUrl, resultIn } from '@/commerce/adyen';
import { nameOfEntry } from '@/commerce/entries';
import { removeReservedItemsFromStorage } from '@/commerce/reservations';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { endWithPerson } from '@/core/person';
import { onlyOnce } from '@/core/waiting';
import { leaveCart } from '@/data/cart';
import { type Attempt, type BankAnswer, type BankPage, isPaying, openLedger } from '@/data/ledger';
import { type Ask, goBack, look } from '@/data/openPayment';
import { askForOrder } from '@/data/placement';
import { env } from '@/env';
import { links } from '@/platform/links';
import type { PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { type CartData, cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { addCartItemChainActionCreator, asNew } from './cart';
import { printOf } from './shownBag';

/** The shop closes the bag with its order. What was put in after the shopper had gone to pay goes into the next one. */
async function keepRest(dispatch: Dispatch, { entries = [] }: CartData, { entries: ordered = [] }: PlacedOrder) {
  // An order whose lines are unknown says of nothing that it was left over.
  if (!ordered.length) return;
  const checkPerson = endWithPerson();
  for (const entry of entries) {
    checkPerson();
    const inOrder = sumBy(ordered, (line) => (nameOfEntry(line) === nameOfEntry(entry) ? line.quantity : 0));
    const rest = { ...asNew(entry), quantity: entry.quantity - inOrder };
    if (!entry.freeGift && rest.quantity > 0) await addCartItemChainActionCreator(dispatch, rest).catch(ignore);
  }
}

/** What was ordered must not be there to be ordered again. */
export async function leaveBag(dispatch: Dispatch, { guid, bag }: Pick<Attempt, 'guid' | 'bag'>, order: PlacedOrder) {
  await removeReservedItemsFromStorage().catch(ignore);
  await leaveCart(VellsClient.getInstance(), guid);
  const { data } = getState().cart;
  if (data.guid !== guid) return;
  cartActionCreators.init(dispatch);
  // The shopper need not wait for it.
  if (bag && bag !== printOf(data)) keepRest(dispatch, data, order).catch(ignore);
}

/** Empties the store's bag, too, where an order was found. */
async function leavingBag(dispatch: Dispatch, find: () => Promise<PlacedOrder | undefined>) {
  const attempt = await (await openLedger(VellsClient.getInstance())).read();
  const order = await find();
  if (order && attempt) await leaveBag(dispatch, attempt, order);
  return order;
}

const bankWords = ['redirectResult', 'payload', 'PaRes', 'MD', 'threeds2.fingerprint', 'threeds2.challengeResult'];

/** What a bank has said, without what else came with it. */
export const wordsOf = (said: object) => pick(said, bankWords) as BankAnswer;

/** India's pages lead back here. */
const isFromIndia = (link: string) => link.startsWith(`${env.app.urlScheme}://?`);
const isBankLink = (link: string) => link.startsWith(adyenReturnUrl()) || isFromIndia(link);

/** The link that has come last, if nobody has read it yet. First that is the one that has started the app. */
let unread: string | undefined;
let isStartOver = false;

/** True where the link comes from a bank, and the next look at the last order will read it. */
export function keepBankLink(link: string): boolean {
  if (!isBankLink(link)) return false;
  // Who waits for it has it already.
  if (!isPaying()) unread = link;
  return true;
}

/** It is no answer to any later payment. */
async function answerInLink(): Promise<BankAnswer | undefined> {
  const start = isStartOver ? undefined : await links.initial();
  isStartOver = true;
  const link = unread ?? start ?? '';
  unread = undefined;
  const answer = isFromIndia(link)
    ? { redirectResult: resultIn(link) }
    : // Banks write no blanks, and leave the signs of their codes as they are.
      wordsOf(Object.fromEntries(new URLSearchParams(link.split('?')[1]?.replaceAll('+', '%2B'))));
  return isBankLink(link) && Object.keys(answer).length ? answer : undefined;
}

/** The order of the last payment, if the shopper has not seen it yet. Fails where the payment was refused. */
export const settlesBy = (ask: Ask<PlacedOrder>) => async (dispatch: Dispatch) => {
  const said = await answerInLink();
  return leavingBag(dispatch, () => look(ask, said));
};

/** Takes the shopper back to the page that he has closed. */
export const returnsBy = (visit: (page: BankPage) => Promise<BankAnswer>, ask: Ask<PlacedOrder>) =>
  onlyOnce((dispatch: Dispatch) => leavingBag(dispatch, () => goBack(visit, ask)));

export const settlePaymentChainActionCreator = settlesBy(askForOrder);

/** The shopper pays anew, as if he had never paid. `giveUp`: where the shop has heard of that payment. */
export const forgetsBy =
  (giveUp: (attempt: Attempt) => void = ignore) =>
  async (_dispatch: Dispatch): Promise<void> => {
    const page = await openLedger(VellsClient.getInstance());
    const attempt = await page.read();
    if (attempt) giveUp(attempt);
    await page.clear();
  };

export const forgetPaymentChainActionCreator = forgetsBy();
