import { env } from '@/env';
import { decryptWithPassphrase, uuid4 } from '@/platform/crypto';
import { vellsApiConfig } from '../apiConfig';
import { NavigationService } from '../navigation';
import { User } from '../user';
import { versionUtils } from '../versions';
import { getAppCountry, getUserLanguage } from './locale';
import { getHybrisAccessToken, getResponsysAuthToken } from './session';
import { getBaseSiteID } from './urls';

export type Headers = Record<string, string>;

/** A new id at each app start. In the back ends' logs, it shows which requests came from the same start. */
export const uuid = uuid4();

const getRequestIdHeader = (): Headers => ({
  'x-zoz-uniqueid': `VMA_${NavigationService.currentScreen}_${uuid}_${uuid4()}`,
});

const getCommerceClientHeaders = (): Headers => {
  const { authTokenClientId, authClientSecret } = vellsApiConfig();
  return { client_id: authTokenClientId, client_secret: authClientSecret };
};

const getTargetHeader = (): Headers => (env.app.vells.target ? { target: env.app.vells.target } : {});

export const metaDataRequestHeaders = (): Headers => ({
  app_version: versionUtils.deviceVersion,
  client: 'vma',
  region: env.app.regionCode,
  ...getRequestIdHeader(),
});

/**
 * Returns a function that creates the headers for a request: the common headers and those from `extra`. The function is
 * async, so that a missing token rejects its promise, as a failed request would.
 */
const withCommonHeaders = (extra: () => Headers) => async (): Promise<Headers> => ({
  ...extra(),
  ...metaDataRequestHeaders(),
  ...getTargetHeader(),
});

export const publicRequestHeaders = withCommonHeaders(() => ({}));
export const publicAmaRequestHeaders = withCommonHeaders(() => ({
  baseSiteId: getBaseSiteID(),
  ...getCommerceClientHeaders(),
}));
export const userRequestHeaders = withCommonHeaders(() => ({
  user_token: getHybrisAccessToken(),
  token_type: 'hybris',
}));
export const userAmaRequestHeaders = withCommonHeaders(() => ({
  user_token: getHybrisAccessToken(),
  ...getCommerceClientHeaders(),
}));
export const publicLoyaltyRequestHeaders = withCommonHeaders(() => ({ user_token: getHybrisAccessToken() }));
export const userRequestHeadersForReco = withCommonHeaders(() => ({
  'x-country': getAppCountry(),
  'x-locale': `${getUserLanguage().toLowerCase()}_${getAppCountry()}`,
  'x-brand': 'VELL',
  client_id: env.app.vells.recosClientId,
  client_secret: env.app.vells.recosClientSecret,
  user_token: getHybrisAccessToken(),
}));
export const userRequestHeadersForRetailHistory = withCommonHeaders(() => ({
  HybrisToken: getHybrisAccessToken(),
  CustomerID: User.getCustomerId() ?? '',
}));
export const userEmailSettingsCCMRequestHeaders = withCommonHeaders(() => ({
  user_token: getHybrisAccessToken(),
  token_type: 'hybris',
  ...getCommerceClientHeaders(),
  Responsys_auth: getResponsysAuthToken(),
}));

function getMailingSettings() {
  const { responsys } = env.app;
  if (!responsys) throw new Error('This build has no settings for the mailing service');
  return responsys;
}

export const responsysAuthTokenHeaders = async (): Promise<Headers> => ({
  user_token: getHybrisAccessToken(),
  ...getRequestIdHeader(),
  ...getCommerceClientHeaders(),
  Responsys_endurl: getMailingSettings().endpointUrl,
  Responsys_auth: getMailingSettings().authorization,
  'Content-Type': 'application/x-www-form-urlencoded',
  ...getTargetHeader(),
});

/** The form data that requests a token from the mailing service. */
export function getResponsysCredentials() {
  const { cryptoKeyValue, responsys_user_vells, responsys_password_vells } = getMailingSettings();
  return new URLSearchParams({
    user_name: decryptWithPassphrase(responsys_user_vells, cryptoKeyValue),
    password: decryptWithPassphrase(responsys_password_vells, cryptoKeyValue),
    auth_type: 'password',
  }).toString();
}

export const getAppleMusicHeader = (token: string): Headers => ({
  'Content-Type': 'application/json',
  Authorization: `Bearer ${token}`,
});
