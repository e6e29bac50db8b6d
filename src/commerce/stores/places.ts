import type { AddressComponent, Place, Prediction } from '@/platform/places';

type Parts = { town?: string; region?: string; postalCode?: string };

/** A component counts as the first of these that it can be; the last one of a kind holds. */
export function partsOf(components: AddressComponent[]): Parts {
  const parts: Parts = {};
  for (const { types, name, shortName } of components) {
    if (types.includes('locality')) parts.town = name;
    else if (types.includes('sublocality')) continue;
    else if (types.includes('administrative_area_level_1')) parts.region = shortName;
    else if (types.includes('postal_code')) parts.postalCode = name;
  }
  return parts;
}

/** "Main St, Austin" */
export function extractLine1({ primaryText, secondaryText }: Pick<Prediction, 'primaryText' | 'secondaryText'>) {
  const [first, second, ...more] = secondaryText.split(',');
  return [primaryText, first, more.length > 0 && second].filter(Boolean).join(', ');
}

/** What a form keeps of a place that was picked, or found under the phone. */
export function placeSuggestion({ placeID, location, address, addressComponents }: Place, prediction?: Prediction) {
  const { town, region, postalCode } = partsOf(addressComponents);
  // Some places, such as Brooklyn, are in no town. Searches take no whole address, but they do take a postal code.
  const line = prediction ? extractLine1(prediction) : (postalCode ?? address);
  return {
    placeID,
    latitude: String(location.latitude),
    longitude: String(location.longitude),
    line1: town && region ? `${town}, ${region}` : line,
  };
}

/** What a search by text is asked for a place. Some countries' pickup points are only found by postal code. */
export function placeSearchText({ address, addressComponents }: Place, byPostalCode: boolean) {
  const { town, region, postalCode } = partsOf(addressComponents);
  if (byPostalCode && postalCode) return postalCode;
  return town && region ? [town, region, postalCode].filter(Boolean).join(', ') : address;
}
