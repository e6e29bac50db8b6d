import { isMerak } from '@/env';
import type { DeliveryMode } from '@/records/cart';
import {
  type Availability,
  includesInStoreItem,
  shippedFromStore,
  skippedAvailabilityCheck,
  skippedReservationCheck,
} from './availability';
import type { Reservation } from './reservations';

/** The code of the standard delivery mode in the Americas. */
export const standardDeliveryMode = 'ground-net';

/**
 * True if a store can ship with this delivery mode. `show2Day` means that the reservation allows delivery in two days.
 */
export const isValidDelieveryModeForShipping = (code?: string, show2Day = false) =>
  code === standardDeliveryMode || (code === 'secondday-ups-gross' && show2Day);

export const isValidPreOrderBackOrderDelivery = (code?: string) => code === standardDeliveryMode;

export const isValidMerakDeliveryMode = (name?: string) => name === 'Standard';

type Mode = Partial<Pick<DeliveryMode, 'code' | 'name' | 'omsShipCode' | 'supportsSfs'>>;

export function returnValidDeliveryModes(isPreOrderBackOrderCart: boolean, { code, name }: Mode, fallback = false) {
  if (isMerak) return isValidMerakDeliveryMode(name);
  return isPreOrderBackOrderCart ? isValidPreOrderBackOrderDelivery(code) : fallback;
}

/** True if the bag can be shipped with this delivery mode, in the Americas and in India. */
export function isDeliveryModeValid(
  mode?: Mode,
  paypalExpress = false,
  availabilities?: Availability[],
  reservation?: Partial<Reservation> & { show2Day?: boolean },
  isPreOrderBackOrderCart = false,
) {
  if (!mode || mode.omsShipCode === 'SDDY') return false;
  if (skippedAvailabilityCheck(availabilities) || (!isMerak && skippedReservationCheck(reservation)))
    return !(paypalExpress || isPreOrderBackOrderCart) || mode.code === standardDeliveryMode;
  const isLimited = paypalExpress || shippedFromStore(availabilities, reservation);
  return returnValidDeliveryModes(
    isPreOrderBackOrderCart,
    mode,
    !isLimited || isValidDelieveryModeForShipping(mode.code, reservation?.show2Day),
  );
}

/**
 * Like `isDeliveryModeValid`, but for Europe, where stores can ship with the standard mode and with each mode that has
 * `supportsSfs` ("ship from store").
 */
export const isDeliveryModeValidVKE = (
  mode?: Mode,
  availabilities?: Availability[],
  isSfsEligible = false,
  standardModeCode?: string,
) =>
  mode !== undefined &&
  (!isSfsEligible ||
    !includesInStoreItem(availabilities) ||
    mode.code === standardModeCode ||
    mode.supportsSfs === true);
