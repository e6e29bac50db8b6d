export type TokenReply = {
  access_token: string;
  token_type: 'bearer';
  /** Seconds. */
  expires_in: number;
  /** Absent from guests' tokens. */
  refresh_token?: string;
  customerId?: string;
  /**
   * Only present if the account exists in the customer database but not in the shop. This counts as a refused sign-in.
   */
  CrmId?: string;
};

export type RegistrationReply = {
  auth: Pick<TokenReply, 'access_token' | 'refresh_token' | 'token_type' | 'expires_in'>;
  customerId: string;
  uid: string;
};

/** The e-mail preference service has tokens of its own. */
export type MailingToken = { authToken: string; issuedAt: number; endPoint: string };

/** Each record contains its values in the order of `fieldNames`. */
export type MailingList = { recordData: { fieldNames: string[]; records: (string | null)[][] } };
