import { Pressable, StyleSheet, View } from 'react-native';
import { getMarkerPositions } from './markerPositions';
import type { MapViewProps, Region } from './types';

export type { Coordinate, MapMarker, MapViewProps, Region } from './types';

const wholeWorld: Region = { latitude: 0, longitude: 0, latitudeDelta: 180, longitudeDelta: 360 };

/** Shows a plain area instead of a map, with the markers in their relative positions. */
export function MapView({ region = wholeWorld, markers = [], onRegionChange, style, ...props }: MapViewProps) {
  const places = getMarkerPositions(
    region,
    markers.map(({ coordinate }) => coordinate),
  );
  return (
    <View {...props} style={[styles.pane, style]}>
      {markers.map(({ icon, label, onPress }, index) => (
        <Pressable
          // biome-ignore lint/suspicious/noArrayIndexKey: two stores can share a building, and only the order is kept
          key={index}
          role="button"
          accessibilityLabel={label}
          onPress={onPress}
          style={[
            styles.marker,
            { left: `${(places[index]?.x ?? 0) * 100}%`, top: `${(places[index]?.y ?? 0) * 100}%` },
          ]}
        >
          {icon}
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  pane: { overflow: 'hidden', backgroundColor: '#E8EFE3' },
  marker: { position: 'absolute', transform: [{ translateX: '-50%' }, { translateY: '-50%' }] },
});
