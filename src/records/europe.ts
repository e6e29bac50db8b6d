/** Coins that a member has earned or spent. */
export type PointsTransaction = {
  /** Negative if the member has spent coins. */
  points: number;
  /** In ISO 8601 format. */
  date: string;
  expiryDate?: string;
  benefit: {
    id: string;
    pointsFixed: number;
    /** The description in each language. The keys are codes such as "en_GB" or "en". */
    description?: Readonly<Record<string, string>>;
    pointType?: 'burn';
  };
};

/** A `PointsTransaction` in the format of an older loyalty programme. */
export type CoinTransaction = {
  TransactionDate: string;
  PointsGross: number;
  ActionLabelTranslated: string;
  ExpirationDate: string | null;
};

/** A voucher of the older loyalty programme. */
export type StoreVoucher = {
  StatusVoucher: string;
  /** For example "03/05/2027 11:59:00 PM". */
  ExpirationDateVoucher: string;
};

export type LoyaltyMember = { totalPoints: number; consumerId?: string; createdAt?: string };

/** A benefit that members can currently get for coins. */
export type Benefit = {
  id: string;
  /** A date in 2099 means that the benefit does not expire. */
  endDate: string;
  pointConversion?: { pointsValue: number; monetaryValue: number };
  /** The code that a till scans when the member spends the coins. */
  xstorePromoId?: string;
  minimumSpend?: number;
};

/** Pictures of barcodes, as PNG files in Base64. Each key is the text that the barcode contains. */
export type BarcodePictures = { response: Record<string, string> };

/** A payment method that the payment provider offers for a bag. */
export type PaymentMethod = {
  type: string;
  name: string;
  brands?: string[];
  /** Further input that the payment method needs, such as the choice of a bank. */
  details?: { key: string; type: string; items?: { id: string; name: string }[] }[];
};
export type PaymentMethodGroup = { name: string; types: string[] };
export type PaymentMethodsReply = {
  paymentMethods?: PaymentMethod[];
  groups?: PaymentMethodGroup[];
  /** The unusual spelling comes from the back end. */
  idealpayissuerList?: PaymentMethod;
};

/** `status` says what comes next: a page of the shopper's bank, a security check of the bank, or nothing. */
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
