import { SvgRes } from '@/design/resources';
import { type Coordinate, MapView, type Region } from '@/platform/map';
import type { StyleProp, ViewStyle } from '@/platform/ui';

type MapPlace = { name: string; latitude: number; longitude: number; isMarked?: boolean };

type Props<Place extends MapPlace> = {
  region?: Region;
  places: Place[];
  /** The position of the shopper. */
  currentPosition?: Coordinate;
  onPress: (place: Place) => unknown;
  style?: StyleProp<ViewStyle>;
};

/**
 * Shows places on a map. Always show a list with the same information, too, because some phones have no map and some
 * shoppers cannot see it.
 */
export function StoreMap<Place extends MapPlace>({ region, places, currentPosition, onPress, style }: Props<Place>) {
  // Places without a position appear only in the list.
  const located = places.filter(({ latitude, longitude }) => Number.isFinite(latitude) && Number.isFinite(longitude));
  const markers = located.map((place) => ({
    coordinate: { latitude: place.latitude, longitude: place.longitude },
    icon: place.isMarked === false ? <SvgRes.LocationPinBlack /> : <SvgRes.LocationRed />,
    label: place.name,
    onPress: () => onPress(place),
  }));
  const positionMarkers = currentPosition ? [{ coordinate: currentPosition, icon: <SvgRes.Location /> }] : [];
  return <MapView region={region} markers={[...positionMarkers, ...markers]} style={style} />;
}
