import { useFormik } from 'formik';
import { useEffect, useEffectEvent } from 'react';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { Accordion } from '@/framework/Accordion';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { EuropeanStore } from '@/records/store';
import { useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { automation } from '@/ui/automation';
import { FailureNotice, Spinner } from '@/ui/controls';
import { FormWrapper, PickerField, textContentPresets } from '@/ui/forms';
import { useNewest } from '@/ui/useNewest';
import { StoreMap } from '../parts/StoreMap';
import { GooglePlacesSuggestionField } from '../search/GooglePlacesSuggestionField';
import { getMetricDistance, StoreRow } from './StoreRow';
import { useHere } from './useHere';

const { FindMyStore } = trKeys;
const distances = [5, 10, 15, 20, 25, 30, 50];

/** Europe's stores around the phone, or around a place that is typed. */
export function FindMyStoreContainer() {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const preferredId = useAppSelector(({ user }) => user.data.loyaltyProfile?.PreferredStore);
  const { here, isRefused } = useHere();
  const { answer: found, error, isPending, ask } = useNewest<{ search: string; stores: EuropeanStore[] }>();
  const stores = found?.stores;
  const formik = useFormik({
    initialValues: { line1: '', placeID: '', latitude: '', longitude: '', distance: 10 },
    onSubmit: ignore,
  });
  const { placeID, distance, ...typed } = formik.values;
  const latitude = placeID ? Number(typed.latitude) : here?.latitude;
  const longitude = placeID ? Number(typed.longitude) : here?.longitude;

  const load = useEffectEvent(() => {
    if (latitude === undefined || longitude === undefined) return;
    const search = `${placeID} ${distance}`;
    const asked = vkeFlows.stores.fetchStores(dispatch, { latitude, longitude, distance }).then(
      (all) => ({ search, stores: all }),
      (error) => {
        // Only the phone has moved: whoever is on his way to a store still needs to know where it is.
        if (found?.search === search) return found;
        throw error;
      },
    );
    void ask(asked);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another place or distance is another search
  useEffect(() => load(), [latitude, longitude, distance]);

  const show = (item: EuropeanStore) => {
    const passProps = { item, distance: getMetricDistance(tr, item.Distance) };
    navShowModal({ name: 'LocationDetailsScreen', passProps }).catch(ignore);
  };

  const nearest = [...(stores ?? [])].sort((a, b) => Number(a.Distance) - Number(b.Distance));
  const isPreferred = ({ StoreCode }: EuropeanStore) => StoreCode === preferredId;
  const listed = [...nearest.filter(isPreferred), ...nearest.filter((store) => !isPreferred(store))];
  const delta = 0.005 * distance;
  const region =
    latitude === undefined || longitude === undefined
      ? undefined
      : { latitude, longitude, latitudeDelta: delta, longitudeDelta: delta };
  const isEmpty = stores?.length === 0;
  const label = tr.string(FindMyStore.DISTANCE);
  return (
    <View style={styles.page}>
      <StoreMap
        region={region}
        here={here}
        places={(stores ?? []).map((store) => ({
          store,
          name: store.StoreLabel,
          latitude: Number(store.Latitude),
          longitude: Number(store.Longitude),
        }))}
        onPress={({ store }) => show(store)}
        style={styles.page}
      />
      <View style={styles.panel}>
        <FormWrapper formik={formik} inputAccessoryViewID="FindMyStore" contentContainerStyle={styles.content}>
          <Accordion
            title={<Text style={typography.metaBold}>{tr.string(FindMyStore.EDIT_LOCATION)}</Text>}
            accessibilityLabel={tr.string(FindMyStore.EDIT_LOCATION)}
            paddingHorizontal={0}
            isAccordionOpen={isRefused || isEmpty}
            padding={8}
          >
            {isEmpty && <Text style={styles.empty}>{tr.string(FindMyStore.NO_NEARBY, { distance })}</Text>}
            <GooglePlacesSuggestionField
              formik={formik}
              fieldName="line1"
              {...textContentPresets.address}
              label={tr.string(FindMyStore.CITY_OR_POSTAL_CODE)}
              maxSuggestions={3}
              picksOnReturn
              automationId={automation.id.SelectYourStore.SearchYourStore}
            />
            <PickerField
              formik={formik}
              fieldName="distance"
              label={label}
              fieldTitle={label}
              items={distances}
              keyExtractor={String}
              valueExtractor={(kilometres) => kilometres}
              labelExtractor={(kilometres) => getMetricDistance(tr, kilometres)}
              showPickerAsKeyboard
              withKeyboardOptions
              automationId={automation.id.PreferredStoreScreen.DistanceInput}
            />
          </Accordion>
          {error && <FailureNotice error={error} onRetry={load} />}
          {/* Indoors a phone may take its time to find out where it is. */}
          {(isPending || !(region || isRefused)) && !stores && <Spinner />}
          {listed.map((store) => (
            <StoreRow
              key={store.StoreCode}
              store={store}
              isPreferred={isPreferred(store)}
              onPress={() => show(store)}
            />
          ))}
        </FormWrapper>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  panel: { maxHeight: '60%', borderTopWidth: 1, borderTopColor: palette.rulerGrey, backgroundColor: palette.white },
  content: { marginHorizontal: 24, paddingBottom: 16 },
  empty: { ...typography.meta, color: palette.red, marginVertical: 8 },
});
