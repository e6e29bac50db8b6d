import NativeMap, { Marker } from 'react-native-maps';
import type { MapViewProps } from './types';

export type { Coordinate, MapMarker, MapViewProps, Region } from './types';

export function MapView({ markers = [], ...props }: MapViewProps) {
  return (
    <NativeMap {...props}>
      {markers.map(({ coordinate, icon, label, onPress }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two stores can share a building, and only the order is kept
        <Marker key={index} coordinate={coordinate} accessibilityLabel={label} onPress={onPress}>
          {icon}
        </Marker>
      ))}
    </NativeMap>
  );
}
