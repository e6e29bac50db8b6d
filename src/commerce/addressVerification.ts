import type { Address, AddressCheck } from '@/records/address';

/**
 * Returns the second address line. The address service often does not know the flat, so the entered flat is kept,
 * unless the service has added it to the end of the street.
 */
const getSecondLine = ({ line1 = '', line2 }: { line1?: string; line2?: string }, entered = '') =>
  line2 || (line1.toLowerCase().endsWith(` ${entered.trim().toLowerCase()}`) ? '' : entered);

/** Converts the suggestions of the address service to addresses that can be saved in place of the entered one. */
export function completeSuggestedAddresses(check: AddressCheck, entered: Partial<Address>) {
  const { id, firstName, lastName, phone, email, defaultAddress, country: { isocode = '' } = {} } = entered;
  const { avsVerified, recommendedAddresses } = check;
  return {
    ...check,
    recommendedAddresses: recommendedAddresses?.map(({ address: suggestion }) => ({
      address: {
        id,
        firstName,
        lastName,
        line1: suggestion.line1,
        // Never `undefined`, because the back end would then keep the old flat.
        line2: getSecondLine(suggestion, entered.line2),
        town: suggestion.town,
        postalCode: suggestion.postalCode,
        // European addresses have no region.
        region: suggestion.region
          ? { isocode: `${isocode}-${suggestion.region}`, isocodeShort: suggestion.region }
          : undefined,
        country: { isocode },
        phone,
        email,
        saved: true,
        defaultAddress,
        avsVerified,
      },
    })),
  };
}
