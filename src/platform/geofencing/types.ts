import type { Subscription } from '@/platform/events';

export type Coordinates = { latitude: number; longitude: number };
export type Position = { coords: Coordinates };
/** `timeout` and `maximumAge` are in milliseconds. */
export type PositionOptions = { enableHighAccuracy?: boolean; timeout?: number; maximumAge?: number };

export type LocationStatus = 'NOT_DETERMINED' | 'DENIED' | 'GRANTED_FOREGROUND' | 'GRANTED_BACKGROUND';

export type Geofence = { _id: string; externalId: string; tag: string; description: string };
export type GeofenceEvent = {
  _id: string;
  type: string;
  live: boolean;
  confidence: number;
  /** The first coordinate is the longitude. */
  location: { type: string; coordinates: [number, number] };
  geofence: Geofence;
};
export type GeofenceEvents = { events: GeofenceEvent[] };
export type GeofenceSearch = { near?: Coordinates; radius: number; limit: number; tags: string[] };

export type AddressQuery = { query: string; near: Coordinates; country: string; layers: string[] };
export type Address = {
  addressLabel: string;
  city: string;
  country: string;
  postalCode: string;
  stateCode: string;
};

/** The functions of the phone that geofencing uses. The browser simulates them. */
export type Phone = {
  permission(): Promise<LocationStatus>;
  requestPermission(background?: boolean): Promise<LocationStatus>;
  /** Never opens the permission dialog. */
  position(options: PositionOptions): Promise<Position>;
  onMove(listener: (position: Coordinates) => void): Subscription;
};
