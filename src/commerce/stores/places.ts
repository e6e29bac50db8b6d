import type { AddressComponent, Place, Prediction } from '@/platform/places';

type Parts = { town?: string; region?: string; postalCode?: string };

/**
 * Returns the town, the region and the postal code. If a component has several types, the first matching condition
 * below decides. If two components have the same type, the last one wins.
 */
export function parseAddressComponents(components: AddressComponent[]): Parts {
  const parts: Parts = {};
  for (const { types, name, shortName } of components) {
    if (types.includes('locality')) parts.town = name;
    else if (types.includes('sublocality')) continue;
    else if (types.includes('administrative_area_level_1')) parts.region = shortName;
    else if (types.includes('postal_code')) parts.postalCode = name;
  }
  return parts;
}

/** Returns a text such as "Main St, Austin". */
export function extractLine1({ primaryText, secondaryText }: Pick<Prediction, 'primaryText' | 'secondaryText'>) {
  const [first, second, ...more] = secondaryText.split(',');
  return [primaryText, first, more.length > 0 && second].filter(Boolean).join(', ');
}

/** Returns the form values for a place that the shopper has picked from suggestions, or that the phone has located. */
export function toPlaceFormValues({ placeID, location, address, addressComponents }: Place, prediction?: Prediction) {
  const { town, region, postalCode } = parseAddressComponents(addressComponents);
  // Some places, such as Brooklyn, do not belong to a town. If the phone has located such a place, use its postal code,
  // because the store search does not understand a whole address.
  const line = prediction ? extractLine1(prediction) : (postalCode ?? address);
  return {
    placeID,
    latitude: String(location.latitude),
    longitude: String(location.longitude),
    line1: town && region ? `${town}, ${region}` : line,
  };
}

/**
 * Returns the search text for stores or pickup points near a place. In some countries, pickup points can only be found
 * by postal code.
 */
export function getPlaceSearchText({ address, addressComponents }: Place, byPostalCode: boolean) {
  const { town, region, postalCode } = parseAddressComponents(addressComponents);
  if (byPostalCode && postalCode) return postalCode;
  return town && region ? [town, region, postalCode].filter(Boolean).join(', ') : address;
}
