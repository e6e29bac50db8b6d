import type { PickupDetails } from '@/records/cart';
import type { Store } from '@/records/store';

/** Returns the store's address with the contact details of the person who picks up the order. */
export function getPreferredPickupAddress(cartStore?: Pick<Store, 'address'>, pickupInfo?: PickupDetails) {
  if (!cartStore || !pickupInfo) return undefined;
  const { firstName = '', lastName = '', phoneNumber = '', email = '' } = pickupInfo.pickupPerson ?? {};
  const { line1, line2, town, region, postalCode, country } = cartStore.address;
  return {
    firstName,
    lastName,
    phoneNumber,
    email,
    addLine1: line1,
    addLine2: line2,
    city: town,
    stateCode: region?.isocode,
    postcode: postalCode,
    country: country?.name,
  };
}

export const pickUpSubscribedToSMS = (pickupInfo?: PickupDetails) =>
  [pickupInfo?.pickupPerson, pickupInfo?.alternativePickupPerson].some((person) => person?.smsConsent);
