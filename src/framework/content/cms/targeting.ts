import dayjs from 'dayjs';
import { isRecord } from '@/core/isRecord';
import { calculateDistance } from '@/core/location';
import { device } from '@/platform/device';
import type { Coordinates } from '@/platform/geofencing';
import type { Instance, SlotOptions } from './provider';

/**
 * A target definition has an `id`, which instances list in `targets`, and any of these rules:
 * `city`, `country`, `postalCode`, `region`, `state`: circles {latitude, longitude, kilometres}, one of which must
 *   contain the phone
 * `timeOfDay`: {from, to}, each such as "18:30"
 * `timeZone`: a list of offsets from UTC in minutes
 */
type Predicate = (instance: Instance, targets: unknown[], position?: Coordinates) => boolean;

/**
 * Creates a function that checks whether the phone meets one rule in all targets of an instance. Targets without this
 * rule are ignored. A rule with an unexpected format is never met.
 */
const createTargetingRule =
  (rule: string, isMet: (rule: unknown, position?: Coordinates) => boolean): Predicate =>
  ({ targets: ids }, targets, position) =>
    !Array.isArray(ids) ||
    targets
      .filter(isRecord)
      .filter((target) => ids.includes(target.id) && target[rule] !== undefined)
      .every((target) => isMet(target[rule], position));

const isInsideArea = (areas: unknown, position?: Coordinates) =>
  position !== undefined &&
  Array.isArray(areas) &&
  areas.filter(isRecord).some(({ latitude, longitude, kilometres }) => {
    const distance = calculateDistance(position.latitude, position.longitude, Number(latitude), Number(longitude));
    return distance <= Number(kilometres);
  });

function isWithinHours(hours: unknown) {
  if (!isRecord(hours)) return false;
  const [from, to, now] = [String(hours.from), String(hours.to), dayjs().format('HH:mm')];
  // The period may include midnight, such as 22:00 to 06:00.
  return from <= to ? from <= now && now < to : from <= now || now < to;
}

export const targetInstancesByCity = createTargetingRule('city', isInsideArea);
export const targetInstancesByCountry = createTargetingRule('country', isInsideArea);
export const targetInstancesByPostalCode = createTargetingRule('postalCode', isInsideArea);
export const targetInstancesByRegion = createTargetingRule('region', isInsideArea);
export const targetInstancesByState = createTargetingRule('state', isInsideArea);
export const targetInstancesByTimeOfDay = createTargetingRule('timeOfDay', isWithinHours);
export const targetInstancesByTimeZone = createTargetingRule(
  'timeZone',
  (zones) => Array.isArray(zones) && zones.includes(device.utcOffset()),
);

const predicates = [
  targetInstancesByCity,
  targetInstancesByCountry,
  targetInstancesByPostalCode,
  targetInstancesByRegion,
  targetInstancesByState,
  targetInstancesByTimeOfDay,
  targetInstancesByTimeZone,
];

/**
 * Returns the instances that are targeted at this phone. Locates the phone only if the document has target definitions.
 */
export async function targetInstances(instances: Instance[], targets: unknown, options?: SlotOptions) {
  if (!Array.isArray(targets) || targets.length === 0) return instances;
  const position = await options?.locator.getCurrentLocation();
  return instances.filter((instance) => predicates.every((accepts) => accepts(instance, targets, position)));
}
