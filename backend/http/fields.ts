import { refusal } from './call.ts';

/** A request body before its fields are checked. */
export type UnknownRecord = Readonly<Record<string, unknown>>;

export const isRecord = (value: unknown): value is UnknownRecord => typeof value === 'object' && value !== null;

/** Returns `undefined` if the text is not valid JSON, or just a number or a string. */
export function parseRecord(text: unknown): UnknownRecord | undefined {
  try {
    const value: unknown = JSON.parse(String(text));
    return isRecord(value) ? value : undefined;
  } catch {
    return undefined;
  }
}

const missing = (name: string) => refusal('ValidationError', `The field ${name} is missing`);

export function requireFields(sent: UnknownRecord, names: readonly string[]) {
  for (const name of names) {
    if (sent[name] === undefined || sent[name] === '') throw missing(name);
  }
}

/** Returns those of the named fields that have the right type: `texts` must be strings, `flags` booleans. */
export const pickValues = (
  sent: UnknownRecord,
  texts: readonly string[],
  flags: readonly string[] = [],
): UnknownRecord => {
  const isMeant = ([name, value]: [string, unknown]) =>
    (typeof value === 'string' && texts.includes(name)) || (typeof value === 'boolean' && flags.includes(name));
  return Object.fromEntries(Object.entries(sent).filter(isMeant));
};

/** Returns the record in a field. Throws if it is missing, or lacks one of the named fields. */
export function requireRecord(sent: UnknownRecord, name: string, names: readonly string[] = []): UnknownRecord {
  const value = sent[name];
  if (!isRecord(value)) throw missing(name);
  requireFields(value, names);
  return value;
}

export function requireArray(sent: UnknownRecord, name: string): unknown[] {
  const value = sent[name];
  if (!Array.isArray(value)) throw missing(name);
  return value;
}
