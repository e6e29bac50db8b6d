import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { ignore } from '@/core/ignore';
import { isRecord } from '@/core/isRecord';
import { endWithPerson, onPersonChanged } from '@/core/person';
import { storedData } from '@/core/storage';
import { md5 } from '@/platform/crypto';
import type { PaymentAction } from '@/platform/payments';
import type { PaymentRedirect } from '@/records/india';

// Where each person's last payment is written down until he has seen its order. `openPayment` tells how it ends.

/** What a bank has answered, as it is sent on. It is good for this one payment, and for the shop alone. */
export type BankAnswer = Readonly<Record<string, string | undefined>>;

/** What opens the page of a bank, however often. `known`: what the shop wants to hear beside the bank's answer. */
export type BankPage = PaymentAction & Pick<PaymentRedirect, 'data'> & { returnUrl?: string; known?: BankAnswer };

/** Where an order comes before its payment: what the shop is to hear of it. */
export type Bill = { orderId: string; amount: number; paymentMethod: string; payment_instrument_id?: string };

export type Attempt = {
  /** The bag, and what it held. */
  guid: string;
  bag?: string;
  /** The number of the order that the bag becomes. */
  code: string;
  begun: number;
  /** Where he was sent to pay. */
  bankPage?: BankPage;
  answer?: BankAnswer;
  /** What a link has brought, which anybody can send: it counts where the bank has not answered otherwise. */
  said?: BankAnswer;
  bill?: Bill;
  /** The shop has said so, and the app was ended before he has seen it. */
  isOrdered?: boolean;
};

const isAttempt = (data: unknown): data is Attempt =>
  isRecord(data) && typeof data.guid === 'string' && typeof data.code === 'string';

/** What this run of the app knows, also where the phone keeps nothing. */
const known = new Map<string, Attempt | undefined>();

/** One person's page. Who has opened it writes there, whoever uses the app by then. */
function pageOf(name: string) {
  const stored = storedData(name, isAttempt);
  const checkPerson = endWithPerson();
  const read = async () => (known.has(name) ? known.get(name) : stored.get());
  async function write(attempt: Attempt) {
    known.set(name, attempt);
    await stored.set(attempt).catch(ignore);
  }
  return {
    read,
    write,
    async add(news: Partial<Attempt>) {
      const attempt = await read();
      if (attempt) await write({ ...attempt, ...news });
    },
    async clear() {
      known.set(name, undefined);
      await stored.remove().catch(ignore);
    },
    /** There is an order, which this run of the app shows. Should it be ended before, the next one does. */
    async finish() {
      checkPerson();
      const attempt = await read();
      known.set(name, undefined);
      if (attempt) await stored.set({ ...attempt, isOrdered: true, answer: undefined, said: undefined }).catch(ignore);
    },
    /** Fails once he is gone: that the shop tells the next person of no such order is no end to it. */
    checkPerson,
  };
}
export type LedgerPage = ReturnType<typeof pageOf>;

/** Payments that this run of the app takes to their end itself. */
let underWay = new Set<object>();
export const isPaying = () => underWay.size > 0;
export const stopWaiting = () => {
  underWay = new Set();
};
// Nobody waits for what another one has begun.
onPersonChanged(stopWaiting);

export async function whilePaying<Result>(pay: () => Promise<Result>): Promise<Result> {
  const own = underWay.add(pay);
  try {
    return await pay();
  } finally {
    own.delete(pay);
  }
}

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
