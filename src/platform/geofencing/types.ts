import type { Sub } from '@/platform/events';

export type Coordinates = { latitude: number; longitude: number };
export type Position = { coords: Coordinates };
/** Times in milliseconds. */
export type PositionOptions = { enableHighAccuracy?: boolean; timeout?: number; maximumAge?: number };

export type LocationStatus = 'NOT_DETERMINED' | 'DENIED' | 'GRANTED_FOREGROUND' | 'GRANTED_BACKGROUND';

export type Geofence = { _id: string; externalId: string; tag: string; description: string };
export type GeofenceEvent = {
  _id: string;
  type: string;
  live: boolean;
  confidence: number;
  /** Longitude first. */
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

/** What geofencing needs from the phone. The browser simulates it. */
export type Phone = {
  permission(): Promise<LocationStatus>;
  requestPermission(background?: boolean): Promise<LocationStatus>;
  /** Never asks for the permission. */
  position(options: PositionOptions): Promise<Position>;
  onMove(moved: (position: Coordinates) => void): Sub;
};
