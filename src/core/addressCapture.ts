import { env } from '@/env';
import { KLNetwork } from './network';

export type FindParameters = { Text: string; Countries: string; Limit: number };
type FindReply = { Items?: { Id?: string; Type?: string }[] };
type CapturedAddress = {
  Line1?: string;
  /** Behind a flat or the name of a house it is the street. */
  Line2?: string;
  City?: string;
  CountryName?: string;
  PostalCode?: string;
  ProvinceCode?: string;
};
type RetrieveReply = { Items?: CapturedAddress[] };

function createLoqateClient() {
  const { apiKey, endpoint } = env.app.loqate;
  const network = new KLNetwork({ baseURL: endpoint });

  async function get<Reply>(path: string, parameters: object) {
    const { status, data } = await network.get<Reply>(path, { params: { Key: apiKey, ...parameters } });
    return status === 200 ? data : undefined;
  }
  const findAddress = (parameters: FindParameters) => get<FindReply>('/Find/v1.1/json3.ws', parameters);
  const retrieveAddress = (parameters: { Id: string }) => get<RetrieveReply>('/Retrieve/v1/json3.ws', parameters);

  /** Whole addresses only; streets and houses with several flats are not followed. */
  async function fetchLoqateSuggestions(parameters: FindParameters) {
    const items = (await findAddress(parameters))?.Items;
    if (!items) return undefined;
    const ids = items.flatMap(({ Id, Type }) => (Type === 'Address' && Id ? Id : []));
    const replies = await Promise.all(ids.map((Id) => retrieveAddress({ Id })));
    return replies.flatMap((reply) => reply?.Items ?? []);
  }

  return { findAddress, retrieveAddress, fetchLoqateSuggestions };
}

let client: ReturnType<typeof createLoqateClient> | undefined;

/** Completes addresses outside the United States. */
export const LoqateClient = {
  getInstance: () => {
    client ??= createLoqateClient();
    return client;
  },
};
