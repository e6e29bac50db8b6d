export type Town = {
  country: string;
  region: string;
  town: string;
  postalCode: string;
  street: string;
  latitude: number;
  longitude: number;
  /** The number of the store at this address, if there is one. */
  store?: string;
};

type Row = [
  country: string,
  region: string,
  town: string,
  postalCode: string,
  street: string,
  latitude: number,
  longitude: number,
  store?: string,
];

// biome-ignore format: a table
const rows: Row[] = [
  ['US', 'CA', 'San Francisco', '94103', '815 Market Street', 37.7845, -122.4074, '1101'],
  ['US', 'CA', 'San Francisco', '94111', '1 Battery Street', 37.7914, -122.4001],
  ['US', 'CA', 'Santa Monica', '90401', '1355 Third Street Promenade', 34.0163, -118.4965, '1103'],
  ['US', 'NY', 'New York', '10036', '1501 Broadway', 40.7569, -73.9866, '1105'],
  ['US', 'NY', 'New York', '10012', '495 Broadway', 40.7224, -73.9997, '1106'],
  ['US', 'IL', 'Chicago', '60611', '600 North Michigan Avenue', 41.8927, -87.6243, '1108'],
  ['US', 'TX', 'Austin', '78758', '11410 Century Oaks Terrace', 30.4019, -97.7253, '1109'],
  ['US', 'TX', 'Austin', '78701', '200 Congress Avenue', 30.2643, -97.7442],
  ['US', 'WA', 'Seattle', '98101', '1500 Pike Place', 47.609, -122.3416, '1112'],
  ['US', 'MA', 'Boston', '02116', '130 Newbury Street', 42.3515, -71.0767, '1113'],
  ['CA', 'ON', 'Toronto', 'M5V 2A1', '280 Queen Street West', 43.6502, -79.3909, '1201'],
  ['CA', 'BC', 'Vancouver', 'V6E 1A9', '1055 Robson Street', 49.2846, -123.1238, '1202'],
  ['CA', 'QC', 'Montréal', 'H3B 1H2', '1020 Rue Sainte-Catherine Ouest', 45.5009, -73.5719, '1203'],
  ['GB', 'LND', 'London', 'W1B 5TE', '174 Regent Street', 51.5117, -0.1387, '2101'],
  ['DE', 'BE', 'Berlin', '10719', 'Kurfürstendamm 237', 52.5038, 13.3323, '2201'],
  ['FR', 'IDF', 'Paris', '75004', '88 Rue de Rivoli', 48.8578, 2.3509, '2301'],
  ['NL', 'NH', 'Amsterdam', '1012 PK', 'Kalverstraat 110', 52.3701, 4.8919, '2401'],
  ['IN', 'KA', 'Bengaluru', '560001', '42 Brigade Road', 12.9719, 77.6071, '3101'],
  ['IN', 'MH', 'Mumbai', '400050', '301 Linking Road', 19.0606, 72.8365, '3102'],
];

/** The only places that the simulated services for places, addresses and payments know. */
export const towns: Town[] = rows.map(([country, region, town, postalCode, street, latitude, longitude, store]) => ({
  country,
  region,
  town,
  postalCode,
  street,
  latitude,
  longitude,
  store,
}));

type Position = { latitude: number; longitude: number };

/** Returns the distance in metres. Accurate only for short distances. */
export function metresBetween(from: Position, to: Position): number {
  const perDegree = 111_320;
  const up = (to.latitude - from.latitude) * perDegree;
  const across = (to.longitude - from.longitude) * perDegree * Math.cos((from.latitude * Math.PI) / 180);
  return Math.hypot(up, across);
}

export const sortByDistance = <T extends Position>(list: T[], from: Position): T[] =>
  [...list].sort((a, b) => metresBetween(from, a) - metresBetween(from, b));
