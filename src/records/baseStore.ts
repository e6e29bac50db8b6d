import type { Country } from './address';

export type Feature = {
  feature: string;
  enabled: boolean;
  /** The feature is on from this version of the app. */
  versionSupported?: string;
};

/** A country's shop: what it sells in, and what is switched on there. */
export type BaseStore = {
  name: string;
  brand: string;
  country: Required<Country>;
  defaultCurrency: { isocode: string; symbol: string; name: string };
  defaultLanguage: { isocode: string };
  languages: { isocode: string; name: string }[];
  features: Feature[];
  loyaltySystem: string;
  loyaltyConsumerId?: string;
  bazaarVoiceEnabled: boolean;
  applepayEnabled: boolean;
  afterPayConfig?: { minimumAmount: number; maximumAmount: number; currency: string };
  defaultDeliveryMode: { code: string; omsShipCode: string };
  avsFlag: boolean;
  isSfsEligible: boolean;
  sfs2DayShipping?: boolean;
  saveCreditCardByDefault: boolean;
  giftWrapEnabled: boolean;
  giftMessageWithoutGiftWrap: boolean;
  giftWrapPrice: number;
  /** Hours before a store closes until which an order can still be picked up today. */
  orderThreshold: number;
  /** From this sum on, European members can spend coins. */
  loyaltyThreshold?: number;
  availabilityCallLookup: boolean;
  /** Which bags are set aside while their order is being paid: all, those with scarce goods, or none. */
  makeReservation: 'ALWAYS' | 'LIMITED' | 'NEVER';
  sfsHfrQuantityLimit: number;
  reservationDeliveryDaysConfig: number;
  omsStoreCode: string;
  dcGroupQuantityConfig: number;
  warehouses: { code: string }[];
  rejectedSfsPostcodes: { postcode: string[] };
  /** Only in India; spelt so. */
  sitePreferencesforAMAmarket?: {
    c_reservationType: number;
    c_epochReservationTime: number;
    c_epochOrganisationCode: string;
    c_codEnableAmount: number;
    c_customerCarePhoneNumber: string;
    c_zendeskContactUsURL: string;
    /** JSON text: the letter sizes in their order. */
    c_alphaSizeArray: string;
  };
};
