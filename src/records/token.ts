export type TokenReply = {
  access_token: string;
  token_type: 'bearer';
  /** The number of seconds until the token expires. */
  expires_in: number;
  /** Missing in the tokens of guests. */
  refresh_token?: string;
  customerId?: string;
  /**
   * Only present if the account exists in the customer database but not in the shop. The app treats this as a refused
   * sign-in.
   */
  CrmId?: string;
};

export type RegistrationReply = {
  auth: Pick<TokenReply, 'access_token' | 'refresh_token' | 'token_type' | 'expires_in'>;
  customerId: string;
  uid: string;
};

/** The token for the service that stores e-mail preferences. It is separate from the member's token. */
export type MailingToken = { authToken: string; issuedAt: number; endPoint: string };

/** The values of each record have the same sequence as `fieldNames`. */
export type MailingList = { recordData: { fieldNames: string[]; records: (string | null)[][] } };
