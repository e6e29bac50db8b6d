import type { VellsClient } from '@/core/client';
import type { VellsException } from '@/core/errors';
import { createPersonGuard } from '@/core/person';
import { env } from '@/env';
import type { MailingList, MailingToken } from '@/records/token';
import { getErrors, operation } from './operation';

/** Fetches the token for reading and changing e-mail preferences. `VellsClient` keeps the token in memory. */
export const ResponsysAuthApiFactory = operation<[], MailingToken>({
  method: 'post',
  url: ({ apiConfig }) => apiConfig.responsysAuthTokenUrl,
  headers: (client) => client.responsysAuthTokenHeaders(),
  body: (client) => client.getResponsysCredentials(),
  allowedStatuses: [200],
  hasErrors: getErrors,
  hasKeys: ['authToken'],
  read: (token, client) => {
    client.setResponsysAuthInfo(token);
    return token;
  },
});

async function preferenceHeaders(client: VellsClient, customerId = '') {
  // The token may be missing: it is lost when the app closes, and signing in does not wait for a new one.
  if (!client.hasResponsysAuthInfo()) await ResponsysAuthApiFactory(client)();
  return { ...(await client.userEmailSettingsCCMRequestHeaders()), customerId };
}

/** Mailing tokens expire without notice. After a 401 this fetches a new token and retries once. */
const withMailingTokenRenewal =
  <Arguments extends unknown[], Result>(factory: (client: VellsClient) => (...values: Arguments) => Promise<Result>) =>
  (client: VellsClient) =>
  async (...values: Arguments): Promise<Result> => {
    const run = factory(client);
    const checkPerson = createPersonGuard();
    try {
      return await run(...values);
    } catch (error) {
      if ((error as VellsException).responseStatus !== 401) throw error;
    }
    checkPerson();
    await ResponsysAuthApiFactory(client)();
    checkPerson();
    return run(...values);
  };

const optInColumn = 'EMAIL_PERMISSION_STATUS_';

const fetchOptInStatus = operation<[customerId?: string], MailingList, boolean>({
  method: 'get',
  url: ({ apiConfig }) => apiConfig.checkSubscriptionUrl,
  query: (client) => ({ qa: 'e', fs: `${optInColumn},SUB_SOURCE`, id: client.getUid() }),
  headers: async (client, customerId) => ({
    ...(await preferenceHeaders(client, customerId)),
    Responsys_endurl: env.app.responsys?.endpointUrl ?? '',
  }),
  allowedStatuses: [200],
  hasErrors: getErrors,
  hasKeys: ['recordData'],
  read: ({ recordData: { fieldNames, records } }) => {
    const [member] = records;
    if (!member) throw new Error('The mailing list has no row for the member');
    return member[fieldNames.indexOf(optInColumn)] === 'I';
  },
});

export const getUserEmailSettingsOptInStatusApiFactory = withMailingTokenRenewal(fetchOptInStatus);

export type OptInChange = {
  customerId?: string;
  uid: string;
  optinvalue: boolean;
  /** The country of the mailing list. Needed only for a new member whose country is not the app's country. */
  country?: string;
};

const changeOptInStatus = operation<[change: OptInChange], Partial<MailingList>>({
  method: 'post',
  url: (client, { country }) => `${client.getCCMUrl(country)}/optinemail`,
  headers: (client, { customerId }) => preferenceHeaders(client, customerId),
  body: (_client, { uid, optinvalue }) => ({ emailId: uid, optinvalue: optinvalue ? 'I' : 'O' }),
  recoverLostAnswer: async (client, { customerId, optinvalue }) =>
    (await getUserEmailSettingsOptInStatusApiFactory(client)(customerId)) === optinvalue && {},
  allowedStatuses: [200],
  hasErrors: getErrors,
  hasKeys: ['recordData'],
});

export const setUserEmailSettingsOptInStatusApiFactory = withMailingTokenRenewal(changeOptInStatus);
