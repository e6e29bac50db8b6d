import { refusal } from '../http/call.ts';
import type { UnknownRecord } from '../http/fields.ts';

/** Returns true if the month exists and has not ended yet. */
export const isCardValid = (month: string, year: string, now: number): boolean =>
  /^(0[1-9]|1[0-2])$/.test(month) && /^\d{4}$/.test(year) && Date.UTC(Number(year), Number(month)) > now;

export function requireValidCard({ expiryMonth, expiryYear }: UnknownRecord, now: number) {
  if (isCardValid(String(expiryMonth), String(expiryYear), now)) return;
  throw refusal('ValidationError', `A card cannot be valid until ${expiryMonth}/${expiryYear}`);
}
