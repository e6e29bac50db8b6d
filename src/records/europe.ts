/** Coins that a member has earned or spent. */
export type PointsTransaction = {
  /** Negative if the member has spent them. */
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

/** The same, in the format of an older loyalty programme. */
export type CoinTransaction = {
  TransactionDate: string;
  PointsGross: number;
  ActionLabelTranslated: string;
  ExpirationDate: string | null;
};

/** A voucher of the older loyalty programme. */
export type StoreVoucher = {
  StatusVoucher: string;
  /** "03/05/2027 11:59:00 PM" */
  ExpirationDateVoucher: string;
};

export type LoyaltyMember = { totalPoints: number; consumerId?: string; createdAt?: string };

/** What members can currently get for coins. */
export type Benefit = {
  id: string;
  /** A date in 2099 means that the benefit does not expire. */
  endDate: string;
  pointConversion?: { pointsValue: number; monetaryValue: number };
  /** The code that a till scans when the member spends the coins. */
  xstorePromoId?: string;
  minimumSpend?: number;
};

/** Pictures of barcodes (PNG in Base64). The key is the text in the code. */
export type MemberCodes = { response: Record<string, string> };

/** A payment method that the payment provider offers for a bag. */
export type PaymentMethod = {
  type: string;
  name: string;
  brands?: string[];
  /** Further input, such as the choice of a bank. */
  details?: { key: string; type: string; items?: { id: string; name: string }[] }[];
};
export type PaymentMethodGroup = { name: string; types: string[] };
export type PaymentMethodsReply = {
  paymentMethods?: PaymentMethod[];
  groups?: PaymentMethodGroup[];
  /** The unusual spelling comes from the back end. */
  idealpayissuerList?: PaymentMethod;
};

/** `status` gives the next step: a page or a security check of the shopper's bank, or none. */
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
