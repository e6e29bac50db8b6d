import { env } from '@/env';
import { KLNetwork } from './network';

export type FindParameters = { Text: string; Countries: string; Limit: number };
type FindReply = { Items?: { Id?: string; Type?: string }[] };
type CapturedAddress = {
  Line1?: string;
  /** Contains the street if the first line is a flat or the name of a house. */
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

  /**
   * Resolves to the details of the suggested addresses. Leaves out suggestions for a street or for a house with several
   * flats, because they would need further requests.
   */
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

/** The client of the service that suggests addresses outside the United States. */
export const LoqateClient = {
  getInstance: () => {
    client ??= createLoqateClient();
    return client;
  },
};
