import { isRecord } from '@/core/isRecord';
import type { Instance, Slot } from './provider';

/** A date that cannot be read is never reached, so that nothing comes out too early. */
function isCurrent({ startDate, endDate }: Instance, now: number) {
  const hasBegun = !startDate || Date.parse(String(startDate)) <= now;
  return hasBegun && (!endDate || now < Date.parse(String(endDate)));
}

/** Those whose schedule holds now. Whatever isn't a list has none. */
export const targetInstancesByDate = (instances: unknown, now = Date.now()): Instance[] =>
  Array.isArray(instances) ? instances.filter(isRecord).filter((instance) => isCurrent(instance, now)) : [];

/** The first instance that overwrites drives out all that do not belong to its campaign. */
export function currentInstances(slot?: Slot): Instance[] {
  const current = targetInstancesByDate(slot?.instances);
  const first = current.findIndex(({ overwrite }) => overwrite);
  if (first < 0) return current;
  const campaign = current[first]?.campaign;
  return current.slice(first).filter((instance) => instance.campaign === campaign);
}
