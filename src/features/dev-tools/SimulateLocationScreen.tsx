import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { getRadarLocation } from '@/core/location';
import { navDismissAndPopAll } from '@/core/navigation';
import { appStorage } from '@/core/storage';
import { getRadarData, RadarEventType, removeRadarData, setRadarData } from '@/core/storeMode';
import type { GeofenceEvents } from '@/platform/geofencing';
import { ScrollView, StyleSheet, View } from '@/platform/ui';
import { actionCreators, useAppDispatch } from '@/store';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { TextInputWithLabel } from '@/ui/forms';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

/** The event that the location service sends when the shopper enters this store. */
const createStoreEntryEvent = (externalId: string): GeofenceEvents => ({
  events: [
    {
      _id: 'fake',
      location: { type: 'Point', coordinates: [-122.29278564453125, 37.83000183105469] },
      confidence: 3,
      geofence: { _id: 'fake', externalId, tag: 'isochrone', description: 'Vell’s Store' },
      live: false,
      type: RadarEventType.ENTERED_GEOFENCE,
    },
  ],
});

const noCoordinates = { latitude: '', longitude: '' };

async function getCoordinates() {
  const location = await getRadarLocation();
  const override = await appStorage.location.getLocationOverride();
  return override ?? { latitude: String(location?.latitude ?? ''), longitude: String(location?.longitude ?? '') };
}

function SimulateLocation() {
  const dispatch = useAppDispatch();
  const [coordinates, setCoordinates] = useState(noCoordinates);
  const [storeNumber, setStoreNumber] = useState('4321');
  const [isStoreModeOn, setIsStoreModeOn] = useState(false);
  useEffect(() => {
    const load = async () => {
      setIsStoreModeOn(Boolean(await getRadarData()));
      setCoordinates(await getCoordinates());
    };
    load().catch(ignore);
  }, []);

  function switchStoreMode() {
    const batch = isStoreModeOn ? undefined : createStoreEntryEvent(storeNumber);
    actionCreators.appGlobal.storeMode(dispatch, batch);
    (batch ? setRadarData(batch) : removeRadarData()).catch(ignore);
    navDismissAndPopAll().catch(ignore);
  }

  function reset() {
    void appStorage.location.deleteLocationOverride();
    setCoordinates(noCoordinates);
  }

  const { primary, secondary } = CTAButtonPreset;
  const button = (title: string, onPress: () => unknown, preset: CTAButtonPreset = primary) => (
    <CTAButton preset={preset} title={title} onDebouncedPress={onPress} />
  );
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
        <View style={styles.block}>
          <TextInputWithLabel
            label="Enter Store Number"
            keyboardType="number-pad"
            value={storeNumber}
            onChangeText={setStoreNumber}
          />
          {button(`Turn Store Mode ${isStoreModeOn ? 'Off' : 'On'}`, switchStoreMode)}
        </View>
        <View style={styles.block}>
          <View style={styles.columns}>
            {(['latitude', 'longitude'] as const).map((axis) => (
              <View key={axis} style={styles.column}>
                <TextInputWithLabel
                  label={axis === 'latitude' ? 'Latitude' : 'Longitude'}
                  value={coordinates[axis]}
                  onChangeText={(text) => setCoordinates({ ...coordinates, [axis]: text })}
                />
              </View>
            ))}
          </View>
          {button('Set Location Override', () => appStorage.location.setLocationOverride(coordinates))}
          {button('Reset Location Override', reset, secondary)}
        </View>
      </ScrollView>
    </ScreenWrapper>
  );
}

export const SimulateLocationScreen = withScreenStyle(SimulateLocation, {
  theme: ScreenTheme.light,
  headerTitle: 'Simulate Location',
});

const styles = StyleSheet.create({
  page: { padding: 24, gap: 48 },
  block: { gap: 16 },
  columns: { flexDirection: 'row', gap: 16 },
  column: { flex: 1 },
});
