import type { AddressComponent, Place, Prediction } from '@/platform/places';

type Parts = { town?: string; region?: string; postalCode?: string };

/** If a component has several types, the first match below decides. If a type occurs twice, the last component wins. */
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

/** "Main St, Austin" */
export function extractLine1({ primaryText, secondaryText }: Pick<Prediction, 'primaryText' | 'secondaryText'>) {
  const [first, second, ...more] = secondaryText.split(',');
  return [primaryText, first, more.length > 0 && second].filter(Boolean).join(', ');
}

/**
 * The data that a form stores for a place, which the shopper has picked from suggestions or which the phone has
 * located.
 */
export function toPlaceFormValues({ placeID, location, address, addressComponents }: Place, prediction?: Prediction) {
  const { town, region, postalCode } = parseAddressComponents(addressComponents);
  // Some places, such as Brooklyn, do not belong to a town. The store search does not understand a whole address, but
  // it does understand a postal code.
  const line = prediction ? extractLine1(prediction) : (postalCode ?? address);
  return {
    placeID,
    latitude: String(location.latitude),
    longitude: String(location.longitude),
    line1: town && region ? `${town}, ${region}` : line,
  };
}

/**
 * The text with which to search for stores or pickup points near a place. Some countries' pickup points can only be
 * found by postal code.
 */
export function placeSearchText({ address, addressComponents }: Place, byPostalCode: boolean) {
  const { town, region, postalCode } = parseAddressComponents(addressComponents);
  if (byPostalCode && postalCode) return postalCode;
  return town && region ? [town, region, postalCode].filter(Boolean).join(', ') : address;
}
