import type { Address, AddressCheck } from '@/records/address';

/** Turns what the address service suggests into addresses that can be saved in place of the entered one. */
export function normaliseVerification(check: AddressCheck, entered: Partial<Address>) {
  const { id, firstName, lastName, phone, email, defaultAddress, country: { isocode = '' } = {} } = entered;
  const { avsVerified, recommendedAddresses } = check;
  return {
    ...check,
    recommendedAddresses: recommendedAddresses?.map(({ address: { line1, line2, town, postalCode, region } }) => ({
      address: {
        id,
        firstName,
        lastName,
        line1,
        // Nothing would leave the flat of an older address where it was.
        line2: line2 ?? '',
        town,
        postalCode,
        // Europe's addresses have none.
        region: region ? { isocode: `${isocode}-${region}`, isocodeShort: region } : undefined,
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
