import { VellsClient } from '@/core/client';
import { countries } from '@/platform/text';
import type { Country } from '@/records/address';
import { useAppSelector } from '@/store';

/** Returns the country of the address or, if it has none, the country of the shop. */
export function useCountry({ country }: { country?: Country } = {}): Country {
  const shops = useAppSelector(({ baseStore }) => baseStore.data.country);
  const isocode = useAppSelector(() => VellsClient.getInstance().getAppCountry());
  return country ?? shops ?? { isocode, name: countries.name(isocode) };
}
