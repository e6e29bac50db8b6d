import type { PaymentInfo } from './payment';

/** One language that a country's shop speaks. */
export type CountryLanguage = { CountryCode?: string; Lang?: string; Name?: string };

/** As the store service tells of a store: what is known of it comes as a list of facts. */
export type StoreAddress = {
  StoreCode: string;
  StoreLabel: string;
  BranchName?: string;
  AddressLine1?: string;
  AddressLine2?: string;
  AddressLine3?: string;
  AddressLine4?: string;
  Zip?: string;
  City?: string;
  CountryRegion?: string;
  /** Numbers as texts. */
  Latitude: string;
  Longitude: string;
  Distance?: string;
};
export type StoreFact = { StoreInformationTypeCode: string; Value: string; StoreInformationTypeLabel?: string };
export type EuropeanStore = StoreAddress & { StoreInformations?: StoreFact[] };

/** What a member has got coins for, or given them for. */
export type PointsTransaction = { points: number; date: string; benefit?: { id: string; pointsFixed: number } };

export type LoyaltyMember = { totalPoints: number; consumerId?: string; createdAt?: string };

/** What can be had for coins now. */
export type Benefit = { id: string; endDate: string; pointConversion: { pointsValue: number; monetaryValue: number } };

/** PNG pictures in Base64, by the text that they show. */
export type MemberCodes = { response: Record<string, string> };

/** A way to pay that the payment provider offers for a bag. */
export type PaymentMethod = {
  type: string;
  name: string;
  brands?: string[];
  /** Banks to choose from, and the like. */
  details?: { key: string; type: string; items?: { id: string; name: string }[] }[];
};
export type PaymentMethodGroup = { name: string; types: string[] };
export type PaymentMethodsReply = {
  paymentMethods?: PaymentMethod[];
  groups?: PaymentMethodGroup[];
  /** Spelt so. */
  idealpayissuerList?: PaymentMethod;
};

/** The saved card under which the payment provider knows it. */
export type SavedEuropeanCard = PaymentInfo & { adyenSelectedReference?: string };

/** What comes next: a page or a question of the shopper's bank, or nothing more. */
export type CardPaymentReply = {
  status: 'REDIRECTSHOPPER' | 'IDENTIFYSHOPPER' | 'CHALLENGESHOPPER' | 'SUCCESS' | 'REFUSED';
  issueUrl?: string;
  paymentData?: string;
  fingerPrintToken?: string;
  challengeToken?: string;
  orderCode?: string;
};

/** The page of a bank or another company on which the shopper pays. */
export type PaymentPage = { status: string; paymentMethod: string; location: string; paymentData?: string };
