/** What a member has got coins for, or given them for. */
export type PointsTransaction = {
  points: number;
  /** ISO 8601 */
  date: string;
  benefit: { id: string; pointsFixed: number };
};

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
