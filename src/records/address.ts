export type Country = { isocode: string; isocode3?: string; name?: string };

export type Region = {
  /** Begins with the country code: "US-TX". */
  isocode: string;
  isocodeShort?: string;
  countryIso?: string;
  name?: string;
};

export type Address = {
  id: string;
  firstName?: string;
  lastName?: string;
  full_name?: string;
  email?: string;
  phone?: string;
  line1?: string;
  line2?: string;
  town?: string;
  postalCode?: string;
  region?: Region;
  country?: Country;
  defaultAddress?: boolean;
  visibleInAddressBook?: boolean;
  avsVerified?: boolean;
  commercial?: boolean;
  shippingAddress?: boolean;
  billingAddress?: boolean;
  /** In India, the member's own name for the address, such as "Home". */
  addressName?: string;
  c_addressName?: string;
  /** True for a pick-up point. */
  cnC?: boolean;
  cnCVendorCode?: string;
  companyName?: string;
  storeId?: string;
};

export type AddressList = { addresses: Address[] };

export type CountryRegions = Country & { regions: Region[] };

export type AddressCheck = {
  avsVerified: boolean;
  commercial: boolean;
  recommendedAddresses?: {
    address: { line1: string; line2?: string; town: string; postalCode: string; region: string };
  }[];
};
