import type { CancelToken } from '@/platform/http';
import type { TokenReply } from '@/records/token';
import { getErrors, publicHeaders, type Request } from './request';
import { clientCredentials } from './session';

export type Credentials = {
  username: string;
  password: string;
  loyaltyRequired?: boolean;
  mergeToEcom?: boolean;
  crmId?: string;
  etoToken?: string;
};

/**
 * Requests a token with e-mail address and password. A reply with a `CrmId` starts no session: the account exists only
 * in the customer database.
 */
export const passwordGrant: Request<[credentials: Credentials, cancelToken?: CancelToken], TokenReply> = {
  method: 'post',
  cancelToken: (_client, _credentials, cancelToken) => cancelToken,
  url: ({ apiConfig }) => apiConfig.authTokenUrl,
  query: () => ({ loyaltySystem: 'goldloop' }),
  headers: publicHeaders,
  body: (client, { username, password, loyaltyRequired, mergeToEcom, crmId, etoToken }) => ({
    username: username.toLowerCase(),
    password,
    ...clientCredentials(client),
    grant_type: 'password',
    AlldaymergeRequired: loyaltyRequired?.toString(),
    mergeToEcom: mergeToEcom?.toString(),
    crmId,
    etoToken,
  }),
  allowedStatuses: [200],
  hasErrors: (reply) => getErrors(reply).concat(reply.CrmId || reply.access_token ? [] : 'no token'),
};
