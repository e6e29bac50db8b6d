import type { Address, Country } from './address';

export type SavedSize = {
  productType: { code: string; productSizeType?: string };
  waist?: string;
  length?: string;
  size?: string;
};

export type User = {
  uid: string;
  displayUid: string;
  customerId: string;
  firstName: string;
  lastName: string;
  name: string;
  phoneNumber?: string;
  student?: boolean;
  graduationYear?: string;
  country?: Country;
  language?: { isocode: string };
  currency?: { isocode: string; symbol?: string };
  preferences: {
    birth_date?: { day?: number; month: number; year: number };
    hybris_user_id: string;
  };
  loyaltyCustomer: boolean;
  loyaltyID?: string;
  loyaltyProfile: {
    LoyaltyZoneCode?: string;
    EmailIsOptIn?: boolean;
    SMSIsOptin?: boolean;
    PreferredStore?: string;
  };
  consumerId?: string;
  onBoarded: boolean;
  optIn: boolean;
  personalizedOffer?: boolean;
  defaultAddress?: Address;
  /** Only India's edition uses these addresses. The other editions fetch the address book separately. */
  addresses?: Address[];
  savedSizes: SavedSize[];
  phone?: string;
  dob?: string;
  c_addToEmailList?: boolean;
  c_addToSmsList?: boolean;
};

export type MarketingProfile = { brazeId: string };
