import { VellsClient } from '@/core/client';
import { env } from '@/env';
import type { Address } from '@/records/address';

type Lookup = { status?: string; zipcodes?: unknown[] };

/** Resolves to true if the American town, state and ZIP code belong together. */
export async function verifyUSZip({ town, region, postalCode }: Pick<Address, 'town' | 'region' | 'postalCode'>) {
  const { devId, devToken, endpoint } = env.app.smartyStreets;
  const { data } = await VellsClient.getInstance().network.get<Lookup[]>(endpoint, {
    params: {
      'auth-id': devId,
      'auth-token': devToken,
      city: town,
      state: region?.isocodeShort,
      zipcode: postalCode,
    },
  });
  return data[0]?.status === undefined && Boolean(data[0]?.zipcodes?.length);
}
