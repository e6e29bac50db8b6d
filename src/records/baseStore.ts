import type { Country } from './address';

export type Feature = {
  feature: string;
  enabled: boolean;
  /** The first version of the app that supports the feature. */
  versionSupported?: string;
};

/** A country's shop: its currency, languages and features. */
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
  /** An order can be picked up on the same day if it is placed at least this many hours before the store closes. */
  orderThreshold: number;
  /** The minimum order value for which European members can spend coins. */
  loyaltyThreshold?: number;
  availabilityCallLookup: boolean;
  /** For which bags the app reserves stock while the shopper pays: all, only those with scarce products, or none. */
  makeReservation: 'ALWAYS' | 'LIMITED' | 'NEVER';
  sfsHfrQuantityLimit: number;
  reservationDeliveryDaysConfig: number;
  omsStoreCode: string;
  dcGroupQuantityConfig: number;
  warehouses: { code: string }[];
  rejectedSfsPostcodes: { postcode: string[] };
  /** Only in India. The unusual spelling comes from the back end. */
  sitePreferencesforAMAmarket?: {
    c_reservationType: number;
    c_epochReservationTime: number;
    c_epochOrganisationCode: string;
    c_codEnableAmount: number;
    c_customerCarePhoneNumber: string;
    c_zendeskContactUsURL: string;
    /** JSON text with the letter sizes, sorted as product pages show them. */
    c_alphaSizeArray: string;
  };
};
