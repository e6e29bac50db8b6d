import { refusal } from './call.ts';

/** A request body before its fields are checked. */
export type UnknownRecord = Readonly<Record<string, unknown>>;

export const isRecord = (value: unknown): value is UnknownRecord => typeof value === 'object' && value !== null;

/**
 * Returns the object or list in a JSON text. Returns `undefined` for anything else, such as invalid JSON or a single
 * number.
 */
export function parseRecord(text: unknown): UnknownRecord | undefined {
  try {
    const value: unknown = JSON.parse(String(text));
    return isRecord(value) ? value : undefined;
  } catch {
    return undefined;
  }
}

const missingFieldRefusal = (name: string) => refusal('ValidationError', `The field ${name} is missing`);

export function requireFields(record: UnknownRecord, names: readonly string[]) {
  for (const name of names) {
    if (record[name] === undefined || record[name] === '') throw missingFieldRefusal(name);
  }
}

/** Returns those of the named fields that have the right type: `texts` must be strings, `flags` booleans. */
export const pickValues = (
  record: UnknownRecord,
  texts: readonly string[],
  flags: readonly string[] = [],
): UnknownRecord => {
  const isListed = ([name, value]: [string, unknown]) =>
    (typeof value === 'string' && texts.includes(name)) || (typeof value === 'boolean' && flags.includes(name));
  return Object.fromEntries(Object.entries(record).filter(isListed));
};

/** Returns the record in a field. Throws if it is missing, or lacks one of the named fields. */
export function requireRecord(record: UnknownRecord, name: string, names: readonly string[] = []): UnknownRecord {
  const value = record[name];
  if (!isRecord(value)) throw missingFieldRefusal(name);
  requireFields(value, names);
  return value;
}

export function requireArray(record: UnknownRecord, name: string): unknown[] {
  const value = record[name];
  if (!Array.isArray(value)) throw missingFieldRefusal(name);
  return value;
}
