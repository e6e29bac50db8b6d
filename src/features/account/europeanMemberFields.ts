import { countryZoneToIso } from '@/core/countries';
import type { MemberChange } from '@/data/user';
import { getState } from '@/store';

/**
 * Returns the fields that every change of a member's record must contain, so that Europe's loyalty programme can
 * identify the member.
 */
export function getEuropeanMemberFields(): MemberChange {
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
