import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { ignore } from '@/core/ignore';
import { isRecord } from '@/core/isRecord';
import { endWithPerson, onPersonChanged } from '@/core/person';
import { storedData } from '@/core/storage';
import { md5 } from '@/platform/crypto';
import type { PaymentAction } from '@/platform/payments';
import type { PaymentRedirect } from '@/records/india';

/** What a bank has answered, as it is sent on. It is good for this one payment, and for the shop alone. */
export type BankAnswer = Readonly<Record<string, string | undefined>>;

/** Where an order comes before its payment: what the shop is to hear of it. */
export type Bill = { orderId: string; amount: number; paymentMethod: string; payment_instrument_id?: string };

/** An order whose money is held before it is placed. */
export type HeldOrder = { orderCode: string; avsVerified?: boolean };

/** What opens the page of a bank, however often. */
export type BankPage = PaymentAction & Pick<PaymentRedirect, 'data'> & { returnUrl?: string };

/** An order whose end the shopper has not been told of. */
export type Attempt = {
  /** The bag. The order that it becomes goes by the same name. */
  guid: string;
  /**
   * begun: something was sent that may cost money.
   * atTheBank: the shopper was sent to a page or a question of his bank.
   * answered: the bank has answered, and the shop may not have heard of it.
   * ordered: the shop has said so.
   */
  step: 'begun' | 'atTheBank' | 'answered' | 'ordered';
  /** Since when the shop has broken down whenever it was asked for the order. */
  brokenSince?: number;
  /** Whom in the shop the bank's answer is for. */
  hearer?: string;
  /**
   * Until then "not paid yet" is no end: the shopper may still pay on the bank's page or in its app, or the shop may
   * still be at work. After that the shop's word alone counts, so that nobody waits for ever.
   */
  openUntil?: number;
  /** Until then the shop may not have heard what the bank has said last, and that may be that he has paid. */
  unheardUntil?: number;
  /** That page. Whoever has closed it is taken back to it. */
  bankPage?: BankPage;
  /** What the shopper was about to buy there, so that he pays for nothing else. */
  bag?: string;
  /** While he is still at the bank: what the shop needs to know with it, and what a link has said, which anybody can send. */
  answer?: BankAnswer;
  bill?: Bill;
  /** His wallet holds the money for `bag`, perhaps: the shop only has to be asked for the order. */
  held?: HeldOrder;
};

const isAttempt = (data: unknown): data is Attempt =>
  isRecord(data) && typeof data.guid === 'string' && typeof data.step === 'string';

/** Banks end a payment that nobody has agreed to by then. The shopper reads so, too. */
const pageLife = 15 * 60_000;
export const endOfPage = () => Date.now() + pageLife;

/** Shops take their time over an order, and go on with it when the connection or the app ends. */
const workTime = 10_000;
export const atWork = ({ guid, bag, bill, held }: Omit<Attempt, 'step'>): Attempt => ({
  guid,
  bag,
  bill,
  held,
  step: 'begun',
  openUntil: Date.now() + workTime,
});

/** There is nothing left to tell the shop: whoever looks next only asks for the order. */
export const withoutAnswer = ({ guid, bag, bill }: Attempt): Attempt => ({ guid, bag, bill, step: 'begun' });

const day = 24 * 60 * 60_000;
/** In either direction: a phone's clock may have been set back. */
export const isLongAgo = (time = 0): boolean => Math.abs(Date.now() - time) > day;

export const mayStillPay = ({ openUntil = 0 }: Attempt): boolean => openUntil > Date.now();

/**
 * The shop gets time to hear what the bank has said, and to make an order of it. Whoever goes back to the bank and only
 * hears the same again may pay anew as soon as he could have without that.
 */
export function withAnswer<Known extends Omit<Attempt, 'step'>>(attempt: Known, said: BankAnswer) {
  const unheardUntil = endOfPage();
  const openUntil = attempt.unheardUntil ? attempt.openUntil : unheardUntil;
  return { ...attempt, answer: { ...attempt.answer, ...said }, openUntil, unheardUntil };
}

/** Whoever looks later believes that his payment has failed, and expects no order of it. */
export const isStillAwaited = ({ openUntil = 0 }: Attempt): boolean => openUntil + pageLife > Date.now();

/** What this run of the app knows, also where the phone keeps nothing. */
const known = new Map<string, Attempt | undefined>();

/** One person's page. Who has opened it writes there, whoever uses the app by then. */
function pageOf(name: string) {
  const stored = storedData(name, isAttempt);
  async function write(attempt: Attempt) {
    known.set(name, attempt);
    await stored.set(attempt).catch(ignore);
  }
  return {
    write,
    /** Fails once he is gone: that the shop tells the next person of no such order is no end to it. */
    checkPerson: endWithPerson(),
    async read() {
      const attempt = known.has(name) ? known.get(name) : await stored.get();
      const latest = endOfPage();
      const { openUntil = 0, unheardUntil = 0 } = attempt ?? {};
      // The phone's clock was set back: the time begins anew, as the page may be open still.
      if (attempt && Math.max(openUntil, unheardUntil) > latest)
        await write({
          ...attempt,
          openUntil: Math.min(openUntil, latest),
          unheardUntil: Math.min(unheardUntil, latest),
        });
      return attempt;
    },
    async clear() {
      known.set(name, undefined);
      await stored.remove().catch(ignore);
    },
  };
}
export type LedgerPage = ReturnType<typeof pageOf>;

/** Payments that this run of the app takes to their end itself. */
let underWay = new Set<object>();
export const isPaying = () => underWay.size > 0;
/** Their end is found out by whoever looks next. */
export const stopWaiting = () => {
  underWay = new Set();
};

/** Each person has his own, and in every country another one, as the shops know nothing of each other. */
export async function openLedger(client: VellsClient): Promise<LedgerPage> {
  const pageFor = (member: string) => pageOf(`open_order_${client.getAppCountry()}_${md5(member.toLowerCase())}`);
  const guests = pageFor('');
  const member = await credentialStore.getUsername();
  if (!member) return guests;
  const own = pageFor(member);
  // A guest who signs in is still the same person, and has paid or not.
  const left = isPaying() ? undefined : await guests.read();
  if (left && !(await own.read())) {
    await own.write(left);
    await guests.clear();
  }
  return own;
}

export async function whilePaying<Result>(pay: () => Promise<Result>): Promise<Result> {
  const own = underWay.add(pay);
  try {
    return await pay();
  } finally {
    own.delete(pay);
  }
}

/** The bag whose order this run has heard of, and is about to show. */
let heardOf: string | undefined;
// Whoever comes back later has seen nothing of it, and nobody waits for what another one has begun.
onPersonChanged(() => {
  heardOf = undefined;
  stopWaiting();
});
export const isAboutToShow = ({ guid, step }: Attempt) => step === 'ordered' && guid === heardOf;

/** The bag is an order now. Should the app end before it shows that, its next start does. */
export async function orderIsMade(page: LedgerPage, { guid, bill }: Pick<Attempt, 'guid' | 'bill'>): Promise<void> {
  heardOf = guid;
  await page.write({ guid, bill, step: 'ordered' });
}

/** The shopper sees his order: there is nothing left to tell. */
export async function orderIsTold(client: VellsClient): Promise<void> {
  const page = await openLedger(client);
  if ((await page.read())?.step === 'ordered') await page.clear();
}
