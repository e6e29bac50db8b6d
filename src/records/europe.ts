/** What a member has got coins for, or given them for. */
export type PointsTransaction = {
  /** Below zero where they were spent. */
  points: number;
  /** ISO 8601 */
  date: string;
  expiryDate?: string;
  benefit: {
    id: string;
    pointsFixed: number;
    /** By language: "en_GB", "de_DE", "en". */
    description?: Readonly<Record<string, string>>;
    pointType?: 'burn';
  };
};

/** The same as an older programme lists it. */
export type CoinTransaction = {
  TransactionDate: string;
  PointsGross: number;
  ActionLabelTranslated: string;
  ExpirationDate: string | null;
};

/** A voucher of that programme. */
export type StoreVoucher = {
  StatusVoucher: string;
  /** "03/05/2027 11:59:00 PM" */
  ExpirationDateVoucher: string;
};

export type LoyaltyMember = { totalPoints: number; consumerId?: string; createdAt?: string };

/** What can be had for coins now. */
export type Benefit = {
  id: string;
  /** In 2099 for what can be had for good. */
  endDate: string;
  pointConversion?: { pointsValue: number; monetaryValue: number };
  /** What a till scans to take the coins. */
  xstorePromoId?: string;
  minimumSpend?: number;
};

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
