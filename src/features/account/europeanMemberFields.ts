import { countryZoneToIso } from '@/core/countries';
import type { MemberChange } from '@/data/user';
import { getState } from '@/store';

/**
 * Returns the fields that every change of a European member's record contains. The loyalty programme identifies the
 * member by some of them.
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
