import dayjs from 'dayjs';
import { type Day, dates, type Zone } from '@/platform/text';
import type { FoundStore } from '@/records/store';

const [central, mountain]: Zone[] = ['America/Chicago', 'America/Denver'];

/** The states and provinces of each time zone. */
const regions: Record<Zone, string> = {
  'America/St_Johns': 'NL',
  'America/Halifax': 'NB NS PE',
  'America/Puerto_Rico': 'PR VI',
  'America/New_York': 'CT DC DE FL GA IN KY MA MD ME MI NC NH NJ NY OH PA RI SC TN VA VT WV ON QC NU',
  'America/Chicago': 'AL AR IA IL KS LA MN MO MS ND NE OK SD TX WI MB',
  'America/Regina': 'SK',
  'America/Denver': 'CO ID MT NM UT WY AB NT',
  'America/Phoenix': 'AZ',
  'America/Whitehorse': 'YT',
  'America/Los_Angeles': 'CA NV OR WA BC',
  'America/Anchorage': 'AK',
  'Pacific/Honolulu': 'HI',
};

/** States that lie in two zones: west of the longitude it is an hour earlier. */
const divided: Record<string, [longitude: number, west: Zone | undefined]> = {
  FL: [-85, central],
  KY: [-86.2, central],
  TN: [-85.4, central],
  KS: [-101.1, mountain],
  ND: [-101, mountain],
  NE: [-101, mountain],
  SD: [-100.5, mountain],
  TX: [-104.9, mountain],
};

function zoneOf({ state = '', longitude = 0 }: Partial<FoundStore>): Zone | undefined {
  const [country, region = country] = state.split('-');
  if (region !== country && country !== 'US' && country !== 'CA') return undefined;
  const [border, west] = divided[region ?? ''] ?? [];
  if (border !== undefined && longitude < border) return west;
  return (Object.keys(regions) as Zone[]).find((zone) => regions[zone].split(' ').includes(region ?? ''));
}

const pattern = 'YYYY-MM-DD HH:mm:ss';

/** What the clock on the wall of a store shows now. Outside of North America that is what the phone shows, too. */
export function storeTime(store: Partial<FoundStore> = {}): Day {
  const [now, zone] = [dayjs(), zoneOf(store)];
  return (zone && dates.parse(dates.toZone(now, zone, pattern), pattern)) ?? now;
}
