import { VellsClient } from '@/core/client';
import { countries } from '@/platform/text';
import type { Country } from '@/records/address';
import { useAppSelector } from '@/store';

/** The country of the address or, without one, the country of the shop. */
export function useCountry({ country }: { country?: Country } = {}): Country {
  const shops = useAppSelector(({ baseStore }) => baseStore.data.country);
  const isocode = useAppSelector(() => VellsClient.getInstance().getAppCountry());
  return country ?? shops ?? { isocode, name: countries.name(isocode) };
}
