import type { CountryCode } from '../countries.ts';

export type StoreSeed = {
  id: string;
  country: CountryCode;
  name: string;
  street: string;
  town: string;
  region: [code: string, name: string];
  postalCode: string;
  phone: string;
  at: [latitude: number, longitude: number];
  hours: keyof typeof openingHours;
  curbside?: boolean;
  appointment?: boolean;
  /** True if online orders cannot be picked up in this store. */
  noPickup?: boolean;
};

const hoursByDay = (weekdays: string, saturday: string, sunday: string) => [
  { daysShort: 'Mon-Fri', hours: weekdays },
  { daysShort: 'Sat', hours: saturday },
  { daysShort: 'Sun', hours: sunday },
];

export const openingHours = {
  city: hoursByDay('10:00 AM - 8:00 PM', '10:00 AM - 8:00 PM', '11:00 AM - 7:00 PM'),
  mall: hoursByDay('10:00 AM - 9:00 PM', '10:00 AM - 9:00 PM', '11:00 AM - 6:00 PM'),
  outlet: hoursByDay('9:30 AM - 9:00 PM', '9:00 AM - 9:00 PM', '10:00 AM - 7:00 PM'),
  european: hoursByDay('10:00 AM - 7:00 PM', '9:30 AM - 7:30 PM', 'Closed'),
};

// biome-ignore format: a table
export const storeSeeds: StoreSeed[] = [
  { id: '1101', country: 'US', name: 'Market Street', street: '815 Market Street', town: 'San Francisco', region: ['CA', 'California'], postalCode: '94103', phone: '415.555.0111', at: [37.7845, -122.4074], hours: 'city', curbside: true },
  { id: '1102', country: 'US', name: 'Valley Fair', street: '2855 Stevens Creek Boulevard', town: 'Santa Clara', region: ['CA', 'California'], postalCode: '95050', phone: '408.555.0112', at: [37.3253, -121.9458], hours: 'mall' },
  { id: '1103', country: 'US', name: 'Third Street', street: '1355 Third Street Promenade', town: 'Santa Monica', region: ['CA', 'California'], postalCode: '90401', phone: '310.555.0113', at: [34.0163, -118.4965], hours: 'city', curbside: true },
  { id: '1104', country: 'US', name: 'Citadel Outlet', street: '100 Citadel Drive', town: 'Commerce', region: ['CA', 'California'], postalCode: '90040', phone: '323.555.0114', at: [34.0058, -118.1517], hours: 'outlet' },
  { id: '1105', country: 'US', name: 'Times Square', street: '1501 Broadway', town: 'New York', region: ['NY', 'New York'], postalCode: '10036', phone: '212.555.0115', at: [40.7569, -73.9866], hours: 'mall', curbside: true },
  { id: '1106', country: 'US', name: 'Soho', street: '495 Broadway', town: 'New York', region: ['NY', 'New York'], postalCode: '10012', phone: '212.555.0116', at: [40.7224, -73.9997], hours: 'city', appointment: true },
  { id: '1107', country: 'US', name: 'Fulton Street', street: '429 Fulton Street', town: 'Brooklyn', region: ['NY', 'New York'], postalCode: '11201', phone: '718.555.0117', at: [40.6913, -73.9859], hours: 'city' },
  { id: '1108', country: 'US', name: 'Michigan Avenue', street: '600 North Michigan Avenue', town: 'Chicago', region: ['IL', 'Illinois'], postalCode: '60611', phone: '312.555.0118', at: [41.8927, -87.6243], hours: 'city', curbside: true },
  { id: '1109', country: 'US', name: 'Domain', street: '11410 Century Oaks Terrace', town: 'Austin', region: ['TX', 'Texas'], postalCode: '78758', phone: '512.555.0119', at: [30.4019, -97.7253], hours: 'mall', curbside: true },
  { id: '1110', country: 'US', name: 'Galleria', street: '5085 Westheimer Road', town: 'Houston', region: ['TX', 'Texas'], postalCode: '77056', phone: '713.555.0120', at: [29.7389, -95.4633], hours: 'mall' },
  { id: '1111', country: 'US', name: 'Lincoln Road', street: '1025 Lincoln Road', town: 'Miami Beach', region: ['FL', 'Florida'], postalCode: '33139', phone: '305.555.0121', at: [25.7907, -80.1389], hours: 'city' },
  { id: '1112', country: 'US', name: 'Pike Place', street: '1500 Pike Place', town: 'Seattle', region: ['WA', 'Washington'], postalCode: '98101', phone: '206.555.0122', at: [47.609, -122.3416], hours: 'city', curbside: true },
  { id: '1113', country: 'US', name: 'Newbury Street', street: '130 Newbury Street', town: 'Boston', region: ['MA', 'Massachusetts'], postalCode: '02116', phone: '617.555.0123', at: [42.3515, -71.0767], hours: 'city' },
  { id: '1114', country: 'US', name: 'Forum Shops', street: '3500 Las Vegas Boulevard South', town: 'Las Vegas', region: ['NV', 'Nevada'], postalCode: '89109', phone: '702.555.0124', at: [36.1181, -115.1745], hours: 'mall', noPickup: true },
  { id: '1115', country: 'US', name: 'Cherry Creek', street: '3000 East First Avenue', town: 'Denver', region: ['CO', 'Colorado'], postalCode: '80206', phone: '303.555.0125', at: [39.7168, -104.9526], hours: 'mall' },
  { id: '1201', country: 'CA', name: 'Queen Street', street: '280 Queen Street West', town: 'Toronto', region: ['ON', 'Ontario'], postalCode: 'M5V 2A1', phone: '416.555.0126', at: [43.6502, -79.3909], hours: 'city' },
  { id: '1202', country: 'CA', name: 'Robson Street', street: '1055 Robson Street', town: 'Vancouver', region: ['BC', 'British Columbia'], postalCode: 'V6E 1A9', phone: '604.555.0127', at: [49.2846, -123.1238], hours: 'city' },
  { id: '1203', country: 'CA', name: 'Sainte-Catherine', street: '1020 Rue Sainte-Catherine Ouest', town: 'Montréal', region: ['QC', 'Québec'], postalCode: 'H3B 1H2', phone: '514.555.0128', at: [45.5009, -73.5719], hours: 'mall' },
  { id: '2101', country: 'GB', name: 'Regent Street', street: '174 Regent Street', town: 'London', region: ['LND', 'London'], postalCode: 'W1B 5TE', phone: '020.5550.0129', at: [51.5117, -0.1387], hours: 'european' },
  { id: '2102', country: 'GB', name: 'Market Street', street: '65 Market Street', town: 'Manchester', region: ['MAN', 'Manchester'], postalCode: 'M1 1WR', phone: '0161.555.0130', at: [53.4826, -2.2388], hours: 'european' },
  { id: '2201', country: 'DE', name: 'Kurfürstendamm', street: 'Kurfürstendamm 237', town: 'Berlin', region: ['BE', 'Berlin'], postalCode: '10719', phone: '030.555.0131', at: [52.5038, 13.3323], hours: 'european' },
  { id: '2301', country: 'FR', name: 'Rue de Rivoli', street: '88 Rue de Rivoli', town: 'Paris', region: ['IDF', 'Île-de-France'], postalCode: '75004', phone: '01.55.50.01.32', at: [48.8578, 2.3509], hours: 'european' },
  { id: '2401', country: 'NL', name: 'Kalverstraat', street: 'Kalverstraat 110', town: 'Amsterdam', region: ['NH', 'Noord-Holland'], postalCode: '1012 PK', phone: '020.555.0133', at: [52.3701, 4.8919], hours: 'european' },
  { id: '3101', country: 'IN', name: 'Brigade Road', street: '42 Brigade Road', town: 'Bengaluru', region: ['KA', 'Karnataka'], postalCode: '560001', phone: '080.555.0134', at: [12.9719, 77.6071], hours: 'mall' },
  { id: '3102', country: 'IN', name: 'Linking Road', street: '301 Linking Road', town: 'Mumbai', region: ['MH', 'Maharashtra'], postalCode: '400050', phone: '022.555.0135', at: [19.0606, 72.8365], hours: 'mall' },
];
