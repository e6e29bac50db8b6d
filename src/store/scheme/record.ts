import type { UnknownAction } from 'redux';

export type Dispatch = (action: UnknownAction) => unknown;

export const ApiRequestStatus = {
  Error: 0,
  Initial: 1,
  Pending: 2,
  Success: 3,
  0: 'Error',
  1: 'Initial',
  2: 'Pending',
  3: 'Success',
} as const;
export type ApiRequestStatus = 0 | 1 | 2 | 3;

/** Times are in milliseconds since 1970. */
export type RequestStatus = { status: ApiRequestStatus; statusChangedAt: number; error?: unknown };

/** Maps the key of each request in the code to its name in action types. */
export type RequestNames = Readonly<Record<string, string>>;

/** The state of a slice: the data from the back end, and the status of each request. */
export type SliceRecord<Data extends object, Key extends string = string> = {
  data: Data;
  requests: Readonly<Record<Key, RequestStatus>>;
  dataUpdatedAt: number;
  hasErrorRequest: boolean;
  hasPendingRequest: boolean;
  initialDataReady: boolean;
};

export function apiInitialState<Data extends object, Names extends RequestNames>(
  initialData: Data,
  requestNames: Names,
): SliceRecord<Data, keyof Names & string> {
  const now = Date.now();
  const untouched: RequestStatus = { status: ApiRequestStatus.Initial, statusChangedAt: now };
  const requests = Object.fromEntries(Object.keys(requestNames).map((key) => [key, untouched]));
  return {
    data: { ...initialData },
    requests: requests as Record<keyof Names, RequestStatus>,
    dataUpdatedAt: now,
    hasErrorRequest: false,
    hasPendingRequest: false,
    initialDataReady: false,
  };
}
