import mapValues from 'lodash/mapValues';
import { appRegion, type EditionCode, getRegionData } from '@/env';
import { merakFlows } from './flows/merak';
import { vkaFlows } from './flows/vka';
import { vkeFlows } from './flows/vke';

type KeyOf<Tables> = Tables extends unknown ? keyof Tables : never;
type ValueOf<Tables, Key> = Tables extends unknown ? (Key extends keyof Tables ? Tables[Key] : never) : never;
/**
 * Merges the flow tables of the editions into one type. If a flow has different types in these tables, callers must
 * pass arguments that fit every edition.
 */
type MergedTable<Tables> = { readonly [Key in KeyOf<Tables>]: ValueOf<Tables, Key> };

const rejectMissingFlow = (..._values: unknown[]): Promise<never> =>
  Promise.reject(new Error('action create not available'));

type Edition = typeof vkaFlows | typeof vkeFlows | typeof merakFlows;
export type ChainActionCreators = { readonly [Slice in KeyOf<Edition>]: MergedTable<ValueOf<Edition, Slice>> };

type Flows = Readonly<Record<string, Readonly<Record<string, unknown>>>>;

/**
 * Adds the missing flows to each edition. These flows always reject, so that a shared screen shows an error instead of
 * crashing.
 */
export function addMissingFlows(editions: Readonly<Record<EditionCode, Flows>>) {
  const all: Record<string, Flows[string]> = {};
  for (const flows of Object.values(editions))
    for (const [slice, sliceFlows] of Object.entries(flows)) all[slice] = { ...all[slice], ...sliceFlows };
  return mapValues(editions, (editionFlows) =>
    mapValues(all, (flows, slice) =>
      mapValues(flows, (_flow, name) => editionFlows[slice]?.[name] ?? rejectMissingFlow),
    ),
  );
}

const flowsByEdition = addMissingFlows({ vka: vkaFlows, vke: vkeFlows, merak: merakFlows });

/**
 * The flows of the running edition, by slice and name, for screens that several editions share. Code for a single
 * edition uses `vkaFlows`, `vkeFlows` or `merakFlows`, so that the compiler knows which flows exist.
 */
export const chainActionCreators = () => getRegionData(flowsByEdition, appRegion) as ChainActionCreators;
