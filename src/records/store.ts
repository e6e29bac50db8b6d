import type { Country, Region } from './address';

export type OpeningHours = {
  /** A day such as "Sat", or a range such as "Mon-Fri". Thursday is "Thur". */
  daysShort: string;
  /** For example "10:00 AM - 9:00 PM" or "Closed". Some stores only send `isOpen`. */
  hours?: string;
  isOpen?: boolean;
};

/** A store as the commerce API describes it. */
export type Store = {
  storeId: string;
  name: string;
  displayName: string;
  geoPoint: { latitude: number; longitude: number };
  address: {
    phone: string;
    line1: string;
    line2?: string;
    region: Required<Region>;
    town: string;
    postalCode: string;
    country?: Country;
  };
  weekOpeningHours: OpeningHours[];
  todayOpeningHours?: string;
  bopisStore: boolean;
  curbsidePickupAllowed: boolean;
  isShopByAppointment: boolean;
};

/** A store as the store finder describes it. */
export type FoundStore = {
  storeId: string;
  storeName: string;
  displayName: string;
  latitude: number;
  longitude: number;
  phone: string;
  hrsOfOperation: OpeningHours[];
  todaysHrsOfOperation?: string;
  isBopis: boolean;
  isCurbsideAllowed: boolean;
  isInstorePickupAllowed?: boolean;
  isShopByAppointment: boolean;
  addLine1: string;
  addLine2?: string;
  /** Begins with the country code: "US-CA". */
  state: string;
  city: string;
  postcode: string;
  country: string;
  /** In miles, or in kilometres outside of North America. */
  distance?: number;
  stockData?: StoreStock;
};

export type StoreStock = {
  productCode: string;
  stockData: { itemId: string; quantity: number; status: 'inStock' | 'lowStock' | 'outOfStock' };
  quantity: number;
};

export type FoundStores = { storeStockData: FoundStore[] };

/** The stock of all sizes of a product in one store. */
export type StoreInventory = { storeStockData: { storeId: string; stockData: StoreStock }[] };

export type PickupLocation = {
  storeId: string;
  /** The company that runs the pickup location. */
  storeType?: string;
  colissimoStoreType?: string;
  storeName: string;
  distance: number;
  addLine1: string;
  addLine2?: string;
  city: string;
  postcode: string;
  country: string;
  /** Absent for lockers, which are always open. */
  hrsOfOperation?: OpeningHours[];
  latitude: number;
  longitude: number;
};

/** If there are no pickup locations, the list may be missing. */
export type PickupLocations = { cncLocatorData?: PickupLocation[] };

/** One detail of a store from Europe's loyalty service, such as its hours on Mondays, or that it has a tailor. */
export type StoreInformation = {
  StoreInformationTypeCode: string;
  Value?: string;
  StoreInformationTypeLabel: string;
};

type LoyaltyStore = {
  StoreCode: string;
  StoreLabel: string;
  BranchName: string;
  /** "0" if the store has no address line. */
  AddressLine1?: string;
  AddressLine2?: string;
  AddressLine3?: string;
  AddressLine4?: string;
  Zip: string;
  City: string;
  CountryRegion: string;
  /** The distance from the place of the search, in kilometres. */
  Distance: string | number;
  Latitude: string;
  Longitude: string;
};

export type LoyaltyStores = { Stores: (LoyaltyStore & { StoreInformations?: StoreInformation[] })[] };

type Weekday = 'Monday' | 'Tuesday' | 'Wednesday' | 'Thursday' | 'Friday' | 'Saturday' | 'Sunday';

/** A store of Europe's loyalty service, with its details as separate fields instead of a list. */
export type EuropeanStore = LoyaltyStore & {
  /** For example "10:00-19:00" or "Closed". */
  [Day in `StoreOpeningHoursOf${Weekday}`]?: string;
} & { StorePhoneNumber1?: string; Carries?: StoreInformation[] };

export type LoyaltyCountries = { CountryCode: string; Lang: string }[];
