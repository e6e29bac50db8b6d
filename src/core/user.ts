import type { User as Member } from '@/records/user';

let user: Partial<Member> | undefined;

/** The signed-in member as last fetched; `undefined` for a guest. */
export const User = {
  get user() {
    return user;
  },
  setUser(member: Partial<Member>) {
    user = member;
  },
  logout() {
    user = undefined;
  },
  getCustomerId: () => user?.customerId,
  getBirthday: () => user?.preferences?.birth_date,
  getEmail: () => user?.displayUid || user?.uid,
  getLoyaltyZoneCode: () => user?.loyaltyProfile?.LoyaltyZoneCode,
  getCountry: () => user?.country?.isocode,
  getLoyaltyId: () => user?.loyaltyID || '',
  getHybrisId: () => user?.preferences?.hybris_user_id || user?.customerId || '',
};
