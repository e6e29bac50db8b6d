import type { Subscription } from '@/platform/events';
import { metresBetween, sortByDistance, type Town, towns } from '@/platform/places/towns';
import { stage } from '@/platform/stage';
import type {
  Address,
  AddressQuery,
  Coordinates,
  Geofence,
  GeofenceEvents,
  GeofenceSearch,
  Phone,
  Position,
  PositionOptions,
} from './types';

const fenceRadius = 100;

/** The towns that have a store. Empty without the stage, because there is no real geofencing service. */
const getStores = (): Town[] => (stage.isOn ? towns.filter(({ store }) => store) : []);

const fenceOf = ({ store = '', country, town }: Town): Geofence => ({
  _id: `fence-${store}`,
  externalId: store,
  tag: country === 'US' ? 'us-store' : 'eu-store',
  description: `Vell’s ${town}`,
});

const createFenceEvents = (type: 'user.entered_geofence' | 'user.exited_geofence', store: Town): GeofenceEvents => ({
  events: [
    {
      _id: `${type}-${store.store}`,
      type,
      live: false,
      confidence: 3,
      location: { type: 'Point', coordinates: [store.longitude, store.latitude] },
      geofence: fenceOf(store),
    },
  ],
});

let currentStore: Town | undefined;

function reportStoreChange(position: Coordinates): void {
  const now = getStores().find((store) => metresBetween(position, store) <= fenceRadius);
  if (now?.store === currentStore?.store) return;
  const left = currentStore;
  currentStore = now;
  // Listeners read only the first event of a batch, so each event is sent in its own batch.
  if (left) stage.emit('geofencing', 'events', createFenceEvents('user.exited_geofence', left));
  if (now) stage.emit('geofencing', 'events', createFenceEvents('user.entered_geofence', now));
}

/**
 * Finds addresses that contain all words of the query. House numbers are not compared: a number in the query replaces
 * the one in each address that is found.
 */
function findAddresses({ query, near, country }: AddressQuery): Address[] {
  const number = /\d+/.exec(query)?.[0];
  const words = query
    .toLowerCase()
    .replace(/\d+/, '')
    .split(/[\s,]+/)
    .filter(Boolean);
  if (!stage.isOn || !words.length) return [];
  const matchingTowns = towns.filter((town) => {
    const text = `${town.street} ${town.town}`.toLowerCase();
    return town.country === country && words.every((word) => text.includes(word));
  });
  return sortByDistance(matchingTowns, near).map((town) => ({
    addressLabel: number ? town.street.replace(/\d+/, number) : town.street,
    city: town.town,
    country: town.country,
    postalCode: town.postalCode,
    stateCode: town.region,
  }));
}

export function createPositionReader(phone: Phone) {
  return {
    /** Rejects if the phone cannot find its position or takes too long. Never opens the permission dialog. */
    async get(options: PositionOptions = {}): Promise<Position> {
      let timer: ReturnType<typeof setTimeout> | undefined;
      const tooLate = new Promise<never>((_, reject) => {
        timer = setTimeout(() => reject(new Error('The position took too long')), options.timeout ?? 20_000);
      });
      try {
        return await Promise.race([phone.position(options), tooLate]);
      } finally {
        clearTimeout(timer);
      }
    },
  };
}

export function createGeofencing(phone: Phone) {
  const position = createPositionReader(phone);
  let tracking: Subscription | undefined;

  return {
    /**
     * Resolves to the current status without opening the permission dialog. Only "GRANTED_FOREGROUND" and
     * "GRANTED_BACKGROUND" mean that the app may use the location.
     */
    permission: (): Promise<string> => phone.permission(),
    /**
     * Asks for permission to use the location while the app is in use or, with `background`, at any time. Ask without
     * `background` first.
     */
    requestPermission: (background?: boolean): Promise<string> =>
      // Without a geofencing service, nothing uses the location in the background. Android would open its settings for
      // this question, in the middle of the search for a store.
      background && !stage.isOn ? phone.permission() : phone.requestPermission(background),

    startTracking(preset: 'responsive'): void {
      stage.record('geofencing', 'startTracking', [preset]);
      // Without the stage there is no geofencing service, so tracking would only use up the battery.
      if (stage.isOn) tracking ??= phone.onMove(reportStoreChange);
    },
    stopTracking(): void {
      stage.record('geofencing', 'stopTracking', []);
      tracking?.remove();
      tracking = undefined;
    },
    async trackOnce(at?: Coordinates): Promise<void> {
      await stage.answer('geofencing', 'trackOnce', [at], undefined);
      if (stage.isOn) reportStoreChange(at ?? (await position.get()).coords);
    },

    setLogLevel: (level: string): void => stage.record('geofencing', 'setLogLevel', [level]),
    setUserId: (id: string): void => stage.record('geofencing', 'setUserId', [id]),
    setMetadata: (metadata: Record<string, string>): void => stage.record('geofencing', 'setMetadata', [metadata]),

    /** Resolves to the geofences whose edge lies within the radius, nearest first. */
    async search(search: GeofenceSearch): Promise<Geofence[]> {
      const near = search.near ?? (await position.get()).coords;
      const geofences = sortByDistance(getStores(), near)
        .filter((store) => metresBetween(near, store) <= fenceRadius + search.radius)
        .map(fenceOf)
        .filter(({ tag }) => search.tags.includes(tag));
      return stage.answer('geofencing', 'search', [search], geofences.slice(0, search.limit));
    },
    /** Resolves to the phone's position, or to an empty object if it is unknown. */
    location: (): Promise<{ location?: Coordinates }> =>
      position.get().then(
        ({ coords: { latitude, longitude } }) => ({ location: { latitude, longitude } }),
        () => ({}),
      ),
    autocomplete: async (query: AddressQuery): Promise<{ addresses: Address[] }> =>
      stage.answer('geofencing', 'autocomplete', [query], { addresses: findAddresses(query) }),

    on: (event: 'events', handler: (events: GeofenceEvents) => void): Subscription =>
      stage.listen('geofencing', event, handler),
  };
}

/** Adds buttons to the stage panel that simulate entering and leaving a store. */
export function addStoreButtons(movePhone: (position: Coordinates) => void): void {
  const moveTo = (position: Coordinates) => {
    movePhone(position);
    reportStoreChange(position);
  };
  for (const town of getStores())
    stage.addButton('geofencing', `Enter store ${town.store} in ${town.town}`, () => moveTo(town));
  stage.addButton('geofencing', 'Leave the store', () => moveTo({ latitude: 37.8, longitude: -122.5 }));
}
