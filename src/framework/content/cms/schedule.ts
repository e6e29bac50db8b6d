import { isRecord } from '@/core/isRecord';
import type { Instance, Slot } from './provider';

/** An instance with an invalid date is never current, so that nothing is published too early. */
function isCurrent({ startDate, endDate }: Instance, now: number) {
  const hasStarted = !startDate || Date.parse(String(startDate)) <= now;
  return hasStarted && (!endDate || now < Date.parse(String(endDate)));
}

/** Returns the instances whose schedule includes `now`, or none if `instances` is not a list. */
export const targetInstancesByDate = (instances: unknown, now = Date.now()): Instance[] =>
  Array.isArray(instances) ? instances.filter(isRecord).filter((instance) => isCurrent(instance, now)) : [];

/**
 * Returns the instances that are scheduled for now. If one of them has `overwrite`, returns only this instance and the
 * later ones of the same campaign.
 */
export function currentInstances(slot?: Slot): Instance[] {
  const current = targetInstancesByDate(slot?.instances);
  const first = current.findIndex(({ overwrite }) => overwrite);
  if (first < 0) return current;
  const campaign = current[first]?.campaign;
  return current.slice(first).filter((instance) => instance.campaign === campaign);
}
