import { isRecord } from '../http/fields.ts';

/** A filter in the content service's query language. Only the operators that the app uses are supported. */
export type Condition = { [field: string]: unknown };

const valueAt = (entry: unknown, path: string): unknown =>
  path.split('.').reduce<unknown>((value, name) => (isRecord(value) ? value[name] : undefined), entry);

/** A list matches if it contains the wanted value. If the wanted value is `[]`, the list must be empty or missing. */
function matchesValue(value: unknown, wanted: unknown): boolean {
  if (Array.isArray(wanted)) return !wanted.length && (value === undefined || (Array.isArray(value) && !value.length));
  if (isRecord(wanted)) {
    if ('$exists' in wanted) return (value !== undefined && value !== null) === wanted.$exists;
    if ('$ne' in wanted) return !matchesValue(value, wanted.$ne);
    return false;
  }
  return Array.isArray(value) ? value.includes(wanted) : value === wanted;
}

const toConditions = (conditions: unknown): Condition[] =>
  Array.isArray(conditions) ? conditions.filter(isRecord) : [];

export const matchesCondition = (entry: unknown, condition: Condition): boolean =>
  Object.entries(condition).every(([field, wanted]) => {
    if (field === '$and') return toConditions(wanted).every((one) => matchesCondition(entry, one));
    if (field === '$or') return toConditions(wanted).some((one) => matchesCondition(entry, one));
    return matchesValue(valueAt(entry, field), wanted);
  });
