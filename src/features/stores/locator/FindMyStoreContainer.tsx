import { useFormik } from 'formik';
import { useEffect, useEffectEvent } from 'react';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { Accordion } from '@/framework/Accordion';
import { trKeys, useTr } from '@/i18n';
import { links } from '@/platform/links';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { EuropeanStore } from '@/records/store';
import { useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, EmptyNotice, FailureNotice, Spinner } from '@/ui/controls';
import { FormWrapper, PickerField } from '@/ui/forms';
import { showErrorPopup } from '@/ui/popups';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { StoreMap } from '../parts/StoreMap';
import { getMetricDistance, StoreRow } from './StoreRow';
import { useCurrentPosition } from './useCurrentPosition';

const { FindMyStore, Profile, SelectYourStore } = trKeys;
const distances = [5, 10, 15, 20, 25, 30, 50];

/** Shows the stores near the phone in Europe, on a map and in a list. */
export function FindMyStoreContainer() {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const preferredId = useAppSelector(({ user }) => user.data.loyaltyProfile?.PreferredStore);
  const { coordinates, isRefused } = useCurrentPosition();
  const { answer: result, error, isPending, ask } = useLatestAnswer<{ distance: number; stores: EuropeanStore[] }>();
  const stores = result?.stores;
  const formik = useFormik({ initialValues: { distance: 10 }, onSubmit: ignore });
  const { distance } = formik.values;

  const load = useEffectEvent(() => {
    if (!coordinates) return;
    const request = vkeFlows.stores.fetchStores(dispatch, { ...coordinates, distance }).then(
      (stores) => ({ distance, stores }),
      (error) => {
        // If only the position of the phone has changed, the old stores stay, because a shopper on the way to one of
        // them still needs its address.
        if (result?.distance === distance) return result;
        throw error;
      },
    );
    void ask(request);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: searches again only for a new place or distance
  useEffect(() => load(), [coordinates?.latitude, coordinates?.longitude, distance]);

  const show = (item: EuropeanStore) => {
    const passProps = { item, distance: getMetricDistance(tr, item.Distance) };
    navShowModal({ name: 'LocationDetailsScreen', passProps }).catch(ignore);
  };

  const nearest = [...(stores ?? [])].sort((a, b) => Number(a.Distance) - Number(b.Distance));
  const isPreferred = ({ StoreCode }: EuropeanStore) => StoreCode === preferredId;
  const sortedStores = [...nearest.filter(isPreferred), ...nearest.filter((store) => !isPreferred(store))];
  const delta = 0.005 * distance;
  const region = coordinates && { ...coordinates, latitudeDelta: delta, longitudeDelta: delta };
  const isEmpty = stores?.length === 0;
  const label = tr.string(FindMyStore.DISTANCE);
  return (
    <View style={styles.page}>
      <StoreMap
        region={region}
        currentPosition={coordinates}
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
            isAccordionOpen={isEmpty}
            padding={8}
          >
            {isEmpty && <Text style={styles.empty}>{tr.string(FindMyStore.NO_NEARBY, { distance })}</Text>}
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
          {/* Indoors, a phone may need some time to find its position. Until then, a spinner is shown. */}
          {(isPending || !(coordinates || isRefused)) && !stores && <Spinner />}
          {isRefused && !coordinates && (
            <EmptyNotice text={tr.string(SelectYourStore.CHECK_PERMISSION)}>
              <CTAButton
                preset={CTAButtonPreset.outlineLight}
                title={tr.string(Profile.SETTINGS).toUpperCase()}
                style={styles.button}
                onDebouncedPress={() => links.openAppSettings().catch(showErrorPopup)}
              />
            </EmptyNotice>
          )}
          {sortedStores.map((store) => (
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
  button: { minWidth: 200, paddingHorizontal: 24 },
});
