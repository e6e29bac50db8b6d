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

/** Of the Americas. */
export const standardDeliveryMode = 'ground-net';

/** What a store sends. `show2Day`: the reservation says that two days are enough. */
export const isValidDelieveryModeForShipping = (code?: string, show2Day = false) =>
  code === standardDeliveryMode || (code === 'secondday-ups-gross' && show2Day);

export const isValidPreOrderBackOrderDelivery = (code?: string) => code === standardDeliveryMode;

export const isValidMerakDeliveryMode = (name?: string) => name === 'Standard';

type Mode = Partial<Pick<DeliveryMode, 'code' | 'name' | 'omsShipCode' | 'supportsSfs'>>;

export function returnValidDeliveryModes(isPreOrderBackOrderCart: boolean, { code, name }: Mode, fallback = false) {
  if (isMerak) return isValidMerakDeliveryMode(name);
  return isPreOrderBackOrderCart ? isValidPreOrderBackOrderDelivery(code) : fallback;
}

/** Whether the bag can be sent this way, in the Americas and in India. */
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

/** The same in Europe, where each mode says whether stores offer it. They always offer the standard one. */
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
