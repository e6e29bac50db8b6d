import pick from 'lodash/pick';
import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { isRecord } from '@/core/isRecord';
import { createPersonGuard, onPersonChanged } from '@/core/person';
import { createStoredData } from '@/core/storage';
import { md5 } from '@/platform/crypto';
import type { PaymentAction } from '@/platform/payments';
import type { PaymentRedirect } from '@/records/india';

// The phone stores each shopper's last payment until the shopper has seen the order. `openPayment.ts` explains how a
// payment ends.

/**
 * The bank's answer as it is forwarded to the shop. It is valid for this payment only, and must not be logged or sent
 * anywhere else.
 */
export type BankAnswer = Readonly<Record<string, string | undefined>>;

/**
 * The data that opens the bank's page, also a second time. `known` contains values that the shop needs besides the
 * bank's answer.
 */
export type BankPage = PaymentAction & Pick<PaymentRedirect, 'data'> & { returnUrl?: string; known?: BankAnswer };

/** For editions that create the order before the payment: the data for reporting the payment to the shop. */
export type Bill = { orderId: string; amount: number; paymentMethod: string; payment_instrument_id?: string };

export type PaymentAttempt = {
  /** `guid` is the cart's id, and `bag` is a fingerprint of the cart's contents. */
  guid: string;
  bag?: string;
  /** The number of the order that the cart will become. */
  code: string;
  begun: number;
  /** The page to which the shopper was sent to pay. */
  bankPage?: BankPage;
  answer?: BankAnswer;
  /**
   * The answer from a deep link. Anyone can send a link, so it counts only if the app has no answer from the bank
   * itself.
   */
  linkAnswer?: BankAnswer;
  bill?: Bill;
  /** The shop has confirmed the order, but the app may have been closed before the shopper saw it. */
  isOrdered?: boolean;
};

const isAttempt = (data: unknown): data is PaymentAttempt =>
  isRecord(data) && typeof data.guid === 'string' && typeof data.code === 'string';

/**
 * The records that have changed since the app started. They take precedence over the phone's storage, which may fail.
 */
const recordsInMemory = new Map<string, PaymentAttempt | undefined>();

/**
 * The record of one shopper's last payment. Even after another member has signed in, `write`, `update` and `clear`
 * change only this shopper's record.
 */
function createPaymentRecord(name: string) {
  const stored = createStoredData(name, isAttempt);
  const checkPerson = createPersonGuard();
  const read = async () => (recordsInMemory.has(name) ? recordsInMemory.get(name) : stored.get());
  async function write(attempt: PaymentAttempt) {
    recordsInMemory.set(name, attempt);
    await stored.set(attempt);
  }
  return {
    read,
    write,
    async update(changes: Partial<PaymentAttempt>) {
      const attempt = await read();
      if (attempt) await write({ ...attempt, ...changes });
    },
    async clear() {
      recordsInMemory.set(name, undefined);
      await stored.remove();
    },
    /**
     * Marks the payment as ordered. If the app is closed before the shopper has seen the order, the app shows the order
     * after its next start.
     */
    async markAsOrdered() {
      checkPerson();
      const attempt = await read();
      recordsInMemory.set(name, undefined);
      if (!attempt) return;
      // Only the result code is kept: after its next start, the app must know whether India's payment is still pending.
      const answer = pick(attempt.answer, 'resultCode');
      await stored.set({ ...attempt, isOrdered: true, answer, linkAnswer: undefined });
    },
    /** Throws if another member has signed in, because the shop would not find this shopper's order for that member. */
    checkPerson,
  };
}
export type PaymentRecord = ReturnType<typeof createPaymentRecord>;

/** The payments that are running. While a payment runs, the app does not look for the order of an earlier one. */
let runningPayments = new Set<object>();
export const isPaymentRunning = () => runningPayments.size > 0;
export const forgetRunningPayments = () => {
  runningPayments = new Set();
};
// The next person must not wait for the previous person's payment.
onPersonChanged(forgetRunningPayments);

export async function runPayment<Result>(pay: () => Promise<Result>): Promise<Result> {
  const paymentsOfPerson = runningPayments.add(pay);
  try {
    return await pay();
  } finally {
    paymentsOfPerson.delete(pay);
  }
}

/** Each person has one record per country, because the countries' shops do not share orders. */
export async function getOpenPaymentRecord(client: VellsClient): Promise<PaymentRecord> {
  const recordFor = (member: string) =>
    createPaymentRecord(`open_order_${client.getAppCountry()}_${md5(member.toLowerCase())}`);
  const guestRecord = recordFor('');
  const member = await credentialStore.getUsername();
  if (!member) return guestRecord;
  const memberRecord = recordFor(member);
  // A guest who signs in is still the same person, so the guest's open payment moves to the member.
  const guestAttempt = isPaymentRunning() ? undefined : await guestRecord.read();
  if (guestAttempt && !(await memberRecord.read())) {
    await memberRecord.write(guestAttempt);
    await guestRecord.clear();
  }
  return memberRecord;
}
