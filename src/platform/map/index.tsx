import NativeMap, { Marker } from 'react-native-maps';
import { ErrorBoundary } from '@/platform/navigation/ErrorBoundary';
import type { MapViewProps } from './types';

export type { Coordinate, MapViewProps, Region } from './types';

/** A map with markers. If the map cannot be drawn, nothing is shown in its place. */
export function MapView({ markers = [], ...props }: MapViewProps) {
  return (
    <ErrorBoundary isHiddenOnError>
      <NativeMap {...props}>
        {markers.map(({ coordinate, icon, label, onPress }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two stores can share a building, and only the order is kept
          <Marker key={index} coordinate={coordinate} accessibilityLabel={label} onPress={onPress}>
            {icon}
          </Marker>
        ))}
      </NativeMap>
    </ErrorBoundary>
  );
}
