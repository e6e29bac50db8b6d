import { SvgRes } from '@/design/resources';
import { type Coordinate, MapView, type Region } from '@/platform/map';
import type { StyleProp, ViewStyle } from '@/platform/ui';

type Placed = { name: string; latitude: number; longitude: number; isMarked?: boolean };

type Props<Place extends Placed> = {
  region?: Region;
  places: Place[];
  /** Where the shopper is. */
  here?: Coordinate;
  onPress: (place: Place) => unknown;
  style?: StyleProp<ViewStyle>;
};

/** Places on a map. Lists say all of it, too, for whoever has no map or cannot see one. */
export function StoreMap<Place extends Placed>({ region, places, here, onPress, style }: Props<Place>) {
  // The list has the others.
  const located = places.filter(({ latitude, longitude }) => Number.isFinite(latitude) && Number.isFinite(longitude));
  const markers = located.map((place) => ({
    coordinate: { latitude: place.latitude, longitude: place.longitude },
    icon: place.isMarked === false ? <SvgRes.LocationPinBlack /> : <SvgRes.LocationRed />,
    label: place.name,
    onPress: () => onPress(place),
  }));
  const own = here ? [{ coordinate: here, icon: <SvgRes.Location /> }] : [];
  return <MapView region={region} markers={[...own, ...markers]} style={style} />;
}
