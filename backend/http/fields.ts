import { refusal } from './call.ts';

/** What a body holds before anybody has looked at it. */
export type Sent = Readonly<Record<string, unknown>>;

export const isRecord = (value: unknown): value is Sent => typeof value === 'object' && value !== null;

export function requireFields(sent: Sent, names: readonly string[]) {
  for (const name of names) {
    if (sent[name] === undefined || sent[name] === '') throw refusal('ValidationError', `The field ${name} is missing`);
  }
}
