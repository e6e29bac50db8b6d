import { isRecord } from '../http/fields.ts';

/** A filter in the content service's query language. Only the operators that the app uses are supported. */
export type Condition = { [field: string]: unknown };

const valueAt = (entry: unknown, path: string): unknown =>
  path.split('.').reduce<unknown>((value, name) => (isRecord(value) ? value[name] : undefined), entry);

/** A list matches if it contains the wanted value. If the wanted value is `[]`, the list must be empty or missing. */
function matchesValue(value: unknown, wantedValue: unknown): boolean {
  if (Array.isArray(wantedValue))
    return !wantedValue.length && (value === undefined || (Array.isArray(value) && !value.length));
  if (isRecord(wantedValue)) {
    if ('$exists' in wantedValue) return (value !== undefined && value !== null) === wantedValue.$exists;
    if ('$ne' in wantedValue) return !matchesValue(value, wantedValue.$ne);
    return false;
  }
  return Array.isArray(value) ? value.includes(wantedValue) : value === wantedValue;
}

const toConditions = (conditions: unknown): Condition[] =>
  Array.isArray(conditions) ? conditions.filter(isRecord) : [];

export const matchesCondition = (entry: unknown, condition: Condition): boolean =>
  Object.entries(condition).every(([field, wantedValue]) => {
    if (field === '$and') return toConditions(wantedValue).every((part) => matchesCondition(entry, part));
    if (field === '$or') return toConditions(wantedValue).some((part) => matchesCondition(entry, part));
    return matchesValue(valueAt(entry, field), wantedValue);
  });
