import type { Address, AddressCheck } from '@/records/address';

/** The service knows houses, and not always who lives on which floor. At times it names the flat behind the street. */
const flatOf = ({ line1 = '', line2 }: { line1?: string; line2?: string }, entered = '') =>
  line2 || (line1.toLowerCase().endsWith(` ${entered.trim().toLowerCase()}`) ? '' : entered);

/** Turns what the address service suggests into addresses that can be saved in place of the entered one. */
export function normaliseVerification(check: AddressCheck, entered: Partial<Address>) {
  const { id, firstName, lastName, phone, email, defaultAddress, country: { isocode = '' } = {} } = entered;
  const { avsVerified, recommendedAddresses } = check;
  return {
    ...check,
    recommendedAddresses: recommendedAddresses?.map(({ address: found }) => ({
      address: {
        id,
        firstName,
        lastName,
        line1: found.line1,
        // Nothing would leave the flat of an older address where it was.
        line2: flatOf(found, entered.line2),
        town: found.town,
        postalCode: found.postalCode,
        // Europe's addresses have none.
        region: found.region ? { isocode: `${isocode}-${found.region}`, isocodeShort: found.region } : undefined,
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
