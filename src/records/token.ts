export type TokenReply = {
  access_token: string;
  token_type: 'bearer';
  /** Seconds. */
  expires_in: number;
  /** Absent from guests' tokens. */
  refresh_token?: string;
  customerId?: string;
  /** Present when the account exists only in the customer database: a refused sign-in. */
  CrmId?: string;
};

export type RegistrationReply = {
  auth: Pick<TokenReply, 'access_token' | 'refresh_token' | 'token_type' | 'expires_in'>;
  customerId: string;
  uid: string;
};

/** The e-mail preference service has tokens of its own. */
export type MailingToken = { authToken: string; issuedAt: number; endPoint: string };

/** Rows hold their values in the order of the column names. */
export type MailingList = { recordData: { fieldNames: string[]; records: (string | null)[][] } };
