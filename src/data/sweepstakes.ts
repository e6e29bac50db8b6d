import { isRecord } from '@/core/isRecord';
import { User } from '@/core/user';
import { operation, userHeaders } from './operation';
import { type Request, sendRequest } from './request';

const sweepstakesEntry: Request<[sweepstakeId: string], unknown> = {
  method: 'post',
  expects: 'anything',
  url: ({ apiConfig }) => `${apiConfig.vkaSweepstakesBaseUrl}/loyalty-vka/sweepstakes/entries`,
  query: (_client, sweepstake_id) => ({ sweepstake_id }),
  headers: userHeaders,
  body: (client, sweepstake_id) => ({
    sweepstake_id,
    email: User.getEmail(),
    source: 'App',
    country: client.getAppCountry(),
    language: client.getLanguageCode(),
  }),
  allowedStatuses: [200],
};

export const entrySweepstakesApiFactory = operation({
  ...sweepstakesEntry,
  /**
   * An entry cannot be looked up, but entries are free, so the same entry is sent again. If the shop refuses the second
   * one, the first one has arrived.
   */
  recoverLostAnswer: async (client, sweepstakeId) => {
    const reply = await sendRequest(client, sweepstakesEntry, sweepstakeId);
    return isRecord(reply) && reply.status === 'failed' ? { status: 'success' } : reply;
  },
});
