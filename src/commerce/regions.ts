import type { Region } from '@/records/address';

type State = Required<Pick<Region, 'isocode' | 'isocodeShort' | 'name'>> & {
  country: 'US' | 'CA' | 'IN';
  /** The state's code in India's delivery service, or several codes separated by commas. */
  deliveryCode?: string;
};

const stateNames: Readonly<Record<State['country'], Readonly<Record<string, string>>>> = {
  US: {
    AL: 'Alabama',
    AK: 'Alaska',
    AZ: 'Arizona',
    AR: 'Arkansas',
    AA: 'Armed Forces Americas',
    AE: 'Armed Forces Europe, Middle East, Africa and Canada',
    AP: 'Armed Forces Pacific',
    CA: 'California',
    CO: 'Colorado',
    CT: 'Connecticut',
    DE: 'Delaware',
    DC: 'District Of Columbia',
    FL: 'Florida',
    GA: 'Georgia',
    HI: 'Hawaii',
    ID: 'Idaho',
    IL: 'Illinois',
    IN: 'Indiana',
    IA: 'Iowa',
    KS: 'Kansas',
    KY: 'Kentucky',
    LA: 'Louisiana',
    ME: 'Maine',
    MD: 'Maryland',
    MA: 'Massachusetts',
    MI: 'Michigan',
    MN: 'Minnesota',
    MS: 'Mississippi',
    MO: 'Missouri',
    MT: 'Montana',
    NE: 'Nebraska',
    NV: 'Nevada',
    NH: 'New Hampshire',
    NJ: 'New Jersey',
    NM: 'New Mexico',
    NY: 'New York',
    NC: 'North Carolina',
    ND: 'North Dakota',
    OH: 'Ohio',
    OK: 'Oklahoma',
    OR: 'Oregon',
    PA: 'Pennsylvania',
    RI: 'Rhode Island',
    SC: 'South Carolina',
    SD: 'South Dakota',
    TN: 'Tennessee',
    TX: 'Texas',
    UT: 'Utah',
    VT: 'Vermont',
    VA: 'Virginia',
    WA: 'Washington',
    WV: 'West Virginia',
    WI: 'Wisconsin',
    WY: 'Wyoming',
  },
  CA: {
    AB: 'Alberta',
    BC: 'British Columbia',
    MB: 'Manitoba',
    NB: 'New Brunswick',
    NL: 'Newfoundland',
    NS: 'Nova Scotia',
    NT: 'Northwest Territories',
    NU: 'Nunavut',
    ON: 'Ontario',
    PE: 'Prince Edward Island',
    QC: 'Quebec',
    SK: 'Saskatchewan',
    YT: 'Yukon',
  },
  IN: {
    AN: 'Andaman and Nicobar Islands',
    AP: 'Andhra Pradesh',
    AR: 'Arunachal Pradesh',
    AS: 'Assam',
    BR: 'Bihar',
    CH: 'Chandigarh',
    CT: 'Chhattisgarh',
    DH: 'Dadra and Nagar Haveli',
    DD: 'Daman and Diu',
    DL: 'Delhi',
    GA: 'Goa',
    GJ: 'Gujarat',
    HR: 'Haryana',
    HP: 'Himachal Pradesh',
    JK: 'Jammu and Kashmir',
    JH: 'Jharkhand',
    KA: 'Karnataka',
    KL: 'Kerala',
    LA: 'Ladakh',
    LD: 'Lakshadweep',
    MP: 'Madhya Pradesh',
    MH: 'Maharashtra',
    MN: 'Manipur',
    ML: 'Meghalaya',
    MZ: 'Mizoram',
    NL: 'Nagaland',
    OR: 'Odisha',
    PY: 'Puducherry',
    PB: 'Punjab',
    RJ: 'Rajasthan',
    SK: 'Sikkim',
    TN: 'Tamil Nadu',
    TG: 'Telangana',
    TR: 'Tripura',
    UP: 'Uttar Pradesh',
    UT: 'Uttarakhand',
    WB: 'West Bengal',
  },
};

const deliveryCodes: Readonly<Record<string, string>> = { CT: 'CG', DH: 'DN', PY: 'PU', TG: 'TS', UT: 'UK' };

/** The states of all countries whose addresses need one, sorted as address forms show them. */
export const stateArray: readonly State[] = (['US', 'CA', 'IN'] as const).flatMap((country) =>
  Object.entries(stateNames[country]).map(([isocodeShort, name]) => ({
    isocode: `${country}-${isocodeShort}`,
    isocodeShort,
    name,
    country,
    ...(country === 'IN' && { deliveryCode: deliveryCodes[isocodeShort] ?? isocodeShort }),
  })),
);

const frenchNames: Readonly<Record<string, string>> = {
  'CA-BC': 'Colombie-Britannique',
  'CA-NB': 'Nouveau-Brunswick',
  'CA-NL': 'Terre-Neuve',
  'CA-NS': 'Nouvelle-Écosse',
  'CA-NT': 'Territoires du Nord-Ouest',
  'CA-PE': 'Île-du-Prince-Édouard',
  'CA-QC': 'Québec',
};

/**
 * The state's name in the shopper's language, for display only. Use the code or the English name for everything else.
 */
export const getStateLabel = ({ isocode, name }: State, locale: string) =>
  (locale.startsWith('fr') && frenchNames[isocode]) || name;

/**
 * Finds a state by a code such as "AP" or "IN-AP", or by its name. The country is necessary, because "AP" is also a
 * region of the United States.
 */
export const findRegion = (country: string, codeOrName: string) =>
  stateArray.find(
    ({ isocode, isocodeShort, name, ...state }) =>
      state.country === country && [isocodeShort, isocode, name].includes(codeOrName),
  );

/**
 * Returns the short code of a state. Wallets contain the state as the shopper has typed it: "Texas", "tx", "Québec". An
 * unknown text is returned unchanged.
 */
export function findStateCode(country: string, stateText: string) {
  // Phones use the official name "Newfoundland and Labrador", so remove its second part.
  const searchText = stateText
    .trim()
    .toLowerCase()
    .replace(/( and |-et-)labrador$/, '');
  const matchingState = stateArray.find(
    ({ isocode, isocodeShort, name, ...state }) =>
      state.country === country &&
      [isocodeShort, name, frenchNames[isocode]].some((spelling) => spelling?.toLowerCase() === searchText),
  );
  return matchingState?.isocodeShort ?? stateText;
}
