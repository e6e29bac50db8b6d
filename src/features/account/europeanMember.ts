import { countryZoneToIso } from '@/core/countries';
import type { MemberChange } from '@/data/user';
import { getState } from '@/store';

/** By what Europe's programme knows the member whose record is changed. */
export function europeanMember(): MemberChange {
  const { memberDetails, user } = getState();
  const { loyaltyID, loyaltyProfile } = user.data;
  const isocode = countryZoneToIso(loyaltyProfile?.LoyaltyZoneCode);
  return {
    loyaltyID,
    consumerId: memberDetails?.data.consumerId,
    optIn: user.data.userEmailSettingsOptIn,
    personalizedOffer: false,
    ...(isocode && { country: { isocode } }),
  };
}
