import type { ReactElement } from 'react';
import type { ViewProps } from 'react-native';

export type Coordinate = { latitude: number; longitude: number };
export type Region = Coordinate & { latitudeDelta: number; longitudeDelta: number };
export type MapMarker = { coordinate: Coordinate; icon: ReactElement; onPress?: () => void; label?: string };
export type MapViewProps = ViewProps & {
  /** When `region` changes, the map moves to it. */
  region?: Region;
  onRegionChange?: (region: Region) => void;
  markers?: MapMarker[];
};
