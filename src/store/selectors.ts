import { ApiRequestStatus, type RequestStatus, type SliceRecord } from './scheme/record';
import type { MERAKAppStore, RootState, VKAAppStore, VKEAppStore } from './state';

type Slices = Omit<Required<RootState>, 'global'>;
type Entries = Readonly<Record<string, SliceRecord<object>>>;

/** The keys of slices with a single record, and of slices with many records. */
type Plain = { [Key in keyof Slices]: Slices[Key] extends SliceRecord<object> ? Key : never }[keyof Slices];
type Keyed = { [Key in keyof Slices]: Slices[Key] extends Entries ? Key : never }[keyof Slices];

type DataOf<Key extends Plain> = Slices[Key]['data'];
type EntryDataOf<Key extends Keyed> = Partial<Slices[Key][string]['data']>;

/** A slice may have different requests in each edition. */
type RequestOf<Key extends string, Edition = VKAAppStore | VKEAppStore | MERAKAppStore> =
  Edition extends Readonly<Record<Key, { requests: infer Requests }>> ? keyof Requests & string : never;

type UpdateStatus = Partial<
  Pick<SliceRecord<object>, 'dataUpdatedAt' | 'hasErrorRequest' | 'hasPendingRequest' | 'initialDataReady'>
>;
const nothing = {};

const recordOf = (state: RootState, storeKey: Plain): SliceRecord<object> | undefined => state[storeKey];
const entryOf = (state: RootState, storeKey: Keyed, hashId: string) =>
  (state[storeKey] as Entries | undefined)?.[hashId];

export const dataProp = <Key extends Plain, Prop extends keyof DataOf<Key>>(
  state: RootState,
  storeKey: Key,
  dataKey: Prop,
) => (recordOf(state, storeKey)?.data as DataOf<Key> | undefined)?.[dataKey];

/** Returns the slice's own record, not a copy, so that the object stays the same until something changes. */
export const dataUpdateStatus = (state: RootState, storeKey: Plain): UpdateStatus =>
  recordOf(state, storeKey) ?? nothing;

export const requestResult = <Key extends Plain>(
  state: RootState,
  storeKey: Key,
  requestKey: RequestOf<Key>,
): RequestStatus | undefined => recordOf(state, storeKey)?.requests[requestKey];

export const isSpecificRequestPending = <Key extends Plain>(
  state: RootState,
  storeKey: Key,
  requestKey: RequestOf<Key>,
) => requestResult(state, storeKey, requestKey)?.status === ApiRequestStatus.Pending;

export const hashData = <Key extends Keyed>(state: RootState, storeKey: Key, hashId: string): EntryDataOf<Key> =>
  entryOf(state, storeKey, hashId)?.data ?? nothing;

export const hashDataProp = <Key extends Keyed, Prop extends keyof EntryDataOf<Key>>(
  state: RootState,
  storeKey: Key,
  hashId: string,
  dataKey: Prop,
) => hashData(state, storeKey, hashId)[dataKey];

export const hashDataUpdateStatus = (state: RootState, storeKey: Keyed, hashId: string): UpdateStatus =>
  entryOf(state, storeKey, hashId) ?? nothing;
