import { ApiRequestStatus, type RequestStatus, type SliceRecord } from './scheme/record';
import type { MERAKAppStore, RootState, VKAAppStore, VKEAppStore } from './state';

type Slices = Omit<Required<RootState>, 'global'>;
type Entries = Readonly<Record<string, SliceRecord<object>>>;

/** The keys of slices with a single record, and of slices with many records. */
type PlainSliceKey = { [Key in keyof Slices]: Slices[Key] extends SliceRecord<object> ? Key : never }[keyof Slices];
type KeyedSliceKey = { [Key in keyof Slices]: Slices[Key] extends Entries ? Key : never }[keyof Slices];

type DataOf<Key extends PlainSliceKey> = Slices[Key]['data'];
type EntryDataOf<Key extends KeyedSliceKey> = Partial<Slices[Key][string]['data']>;

/** A slice may have different requests in each edition. */
type RequestOf<Key extends string, Edition = VKAAppStore | VKEAppStore | MERAKAppStore> =
  Edition extends Readonly<Record<Key, { requests: infer Requests }>> ? keyof Requests & string : never;

type UpdateStatus = Partial<
  Pick<SliceRecord<object>, 'dataUpdatedAt' | 'hasErrorRequest' | 'hasPendingRequest' | 'initialDataReady'>
>;
const emptyRecord = {};

const getRecord = (state: RootState, storeKey: PlainSliceKey): SliceRecord<object> | undefined => state[storeKey];
const getEntry = (state: RootState, storeKey: KeyedSliceKey, hashId: string) =>
  (state[storeKey] as Entries | undefined)?.[hashId];

export const dataProp = <Key extends PlainSliceKey, Prop extends keyof DataOf<Key>>(
  state: RootState,
  storeKey: Key,
  dataKey: Prop,
) => (getRecord(state, storeKey)?.data as DataOf<Key> | undefined)?.[dataKey];

/** Returns the slice's own record, not a copy, so that the object stays the same until something changes. */
export const dataUpdateStatus = (state: RootState, storeKey: PlainSliceKey): UpdateStatus =>
  getRecord(state, storeKey) ?? emptyRecord;

export const requestResult = <Key extends PlainSliceKey>(
  state: RootState,
  storeKey: Key,
  requestKey: RequestOf<Key>,
): RequestStatus | undefined => getRecord(state, storeKey)?.requests[requestKey];

export const isSpecificRequestPending = <Key extends PlainSliceKey>(
  state: RootState,
  storeKey: Key,
  requestKey: RequestOf<Key>,
) => requestResult(state, storeKey, requestKey)?.status === ApiRequestStatus.Pending;

export const hashData = <Key extends KeyedSliceKey>(
  state: RootState,
  storeKey: Key,
  hashId: string,
): EntryDataOf<Key> => getEntry(state, storeKey, hashId)?.data ?? emptyRecord;

export const hashDataProp = <Key extends KeyedSliceKey, Prop extends keyof EntryDataOf<Key>>(
  state: RootState,
  storeKey: Key,
  hashId: string,
  dataKey: Prop,
) => hashData(state, storeKey, hashId)[dataKey];

export const hashDataUpdateStatus = (state: RootState, storeKey: KeyedSliceKey, hashId: string): UpdateStatus =>
  getEntry(state, storeKey, hashId) ?? emptyRecord;
